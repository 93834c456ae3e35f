#include "tutorial/NewbieTorvoQuest_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "events/SeasonEvents.h"
#include "net/ICMultiplayer.h"
#include "tutorial/NewbieTorvoQuestData_R33.h"
#include "ui/popups/ToastController.h"

using Quest = NewbieTorvoQuest_R33;
using State = NewbieTorvoQuestState_R33;
using Type = ICMPMessageType;

std::optional<Quest> Quest::Parse(std::string_view id, const Value& record)
{
    const std::optional<NewbieTorvoQuestState_R33> state = ::Parse<NewbieTorvoQuestState_R33>(TFUtils::LoadString(record, "state", ""));
    if (!state) return std::nullopt;
    Quest quest;
    quest.ID = id;
    quest.State = *state;
    quest.Progress = TFUtils::LoadFloat(record, "progress", 0);
    quest.LastProgress = TFUtils::LoadFloat(record, "last_progress", 0);
    quest.Order = TFUtils::LoadInt(record, "order", 0);
    return quest;
}

void Quest::Update(const Quest& newer)
{
    State = newer.State;
    Progress = newer.Progress;
}

Ptr<NewbieTorvoQuestData_R33> Quest::QuestData() const { return NewbieTorvoQuestDataManager_R33::Instance().GetData(ID); }

// ---- Messages of the server

static void ShowToast(const Quest& quest)
{
    const Ptr<NewbieTorvoQuestData_R33> row = quest.QuestData();
    const bool isComplete = quest.State == State::Claimable;
    if (!row || (!isComplete && (quest.State == State::Claimed || quest.Progress < 1))) return;
    const Value data = ValueMap{{"quest_name", row->Title()}, {"current_progress", quest.Progress}, {"last_progress", quest.LastProgress},
        {"max", row->CompletionValue},
        {"state_message",
            ZQXLocalization::Get(isComplete ? "!!R33_TORVO_MISSION_TOAST_COMPLETED" : "!!R33_TORVO_MISSION_LBL_IN_PROGRESS")}};
    ToastController::ShowProgressToast(R26_ProgressToastType::NewbieTorvoQuest, data);
}

// {quest: its record}. Quests that the player has had before and that moved on by a whole step are told of.
static void Merge(Type type, const ValueMap& records)
{
    PlayerInfoScript& profile = *PlayerInfoScript::Instance();
    for (const auto& [id, record] : records) {
        const std::optional<Quest> newer = Quest::Parse(id, record);
        if (!newer) continue;
        const Ptr<Quest> known = profile.AllTorvoQuestData.Get(id);
        if (!known) {
            profile.AllTorvoQuestData.Set(id, New<Quest>(*newer));
            continue;
        }
        const bool hasChanged = ToInt(known->Progress) != ToInt(newer->Progress) || known->State != newer->State;
        known->Update(*newer);
        if (!hasChanged) continue;
        if (type != Type::GET_NEWBIE_TORVO_QUEST_DATA) ShowToast(*known);
        ICMultiplayerEvent::onUpdateDataNewbieTorvoQuest(known->ID);
    }
    profile.IsAllQuestDone = true;
    for (const auto& [id, quest] : profile.AllTorvoQuestData)
        if (quest->IsActive()) profile.IsAllQuestDone = false;
}

static void TakeQuests(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    const Value& records = data.Current();
    if (records.IsMap()) Merge(type, records.Map());
    const bool hasNone = !records.IsMap() || records.Count() == 0;
    if (type == Type::NEWBIE_UPDATE_CURRENT_TORVO_QUEST && hasNone) return;
    ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess();
}

static void TakeContest(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0)
        PlayerInfoScript::Instance()->JoinedNewbieRBE = TFUtils::LoadString(data.Current(), "joined_newbie_rbe", "");
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_NEWBIE_DATA, TakeContest);
    for (Type type : {Type::GET_NEWBIE_TORVO_QUEST_DATA, Type::CLAIM_NEWBIE_TORVO_QUEST, Type::START_NEWBIE_TORVO_QUEST,
             Type::PUBNUB_UPDATE_NEWBIE_TORVO_QUEST, Type::NEWBIE_UPDATE_CURRENT_TORVO_QUEST})
        hub.On(type, TakeQuests);
});
