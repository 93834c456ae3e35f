#include "factions/quests/SoloFactionQuestManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/home/FactionManager_r47.h"
#include "items/CurrencyData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ToastController.h"

TABLE(SoloFactionQuestDataManager, "db_FactionSoloQuests.json", TableFormat::NewJson)
COLUMNS(SoloFactionQuestData)
{
    COLUMN("ID", ID)
    COLUMN("Desc", desc)
    COLUMN("FCTargetValue", FCTargetValue)
    COLUMN("FCRewardValue", FCRewardValue)
    Type = Parse<SoloFactionQuestType>(ID).value_or(SoloFactionQuestType::EarnFactionCurrency);
}
std::string SoloFactionQuestData::Desc() const { return ZQXLocalization::Get(desc); }

static void ReadState(SoloFactionQuest& quest, const Value& record)
{
    quest.isClaimed = TFUtils::LoadBool(record, "claimed", true);
    quest.progress = TFUtils::LoadInt(record, "current_progress", 0);
    quest.maxProgress = TFUtils::LoadInt(record, "progress_max", 1);
}

void SoloFactionQuestManager::LoadFromDict(const Value& reply)
{
    availableQuests.clear();
    const bool isEnabled = TFUtils::LoadBool(reply, "quest_enable", true);
    const Value solo = TFUtils::TryLoadDict(reply, "solo_quest_data");
    if (!solo.IsMap()) return;
    const int64_t end = TFUtils::LoadLong(solo, "reset_at", 0);
    if (const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance()) factions->SetSoloQuestReset(end);
    const Value quests = TFUtils::TryLoadDict(solo, "quest_list");
    if (!quests.IsMap() || quests.Count() == 0) return;
    QuestEnable = isEnabled;
    SoloQuestFinishClaimed = TFUtils::LoadBool(solo, "solo_quest_finish_claimed", true);
    ResetCountDown = TFUtils::EpochTimeMillisToUTC(end);
    for (const auto& [id, record] : quests.Map()) {
        const auto quest = New<SoloFactionQuest>();
        quest->id = id;
        quest->form = SoloFactionQuestDataManager::Instance().GetData(id);
        if (!quest->form || !record.IsMap()) continue; // the game knows nothing to say of it
        ReadState(*quest, record);
        availableQuests.Add(quest);
    }
}

static void TellOfFinished()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->SetBadgeState(BadgeGroup::Faction, "SoloQuestRewardUnclaimed", true);
        badges->FactionBottomBadgeChildChanged();
    }
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (lessons && lessons->IsBlockComplete("FactionR23_PROffice_P2"))
        ToastController::ShowActionableToast(
            ZQXLocalization::Get("!!R47_SHOW_TOAST_COMPLETED_FACTION_SOLO_QUEST"), "larkspur://dat.Action.alliance");
}

void SoloFactionQuestManager::UpdateProgressSoloQuest(const Value& quests)
{
    if (!quests.IsMap()) return;
    for (const auto& [id, record] : quests.Map()) {
        const auto quest = std::ranges::find_if(availableQuests, [&](const auto& each) { return each->id == id; });
        SoloFactionQuest unknown; // before the first answer of the day
        SoloFactionQuest& state = quest == availableQuests.end() ? unknown : **quest;
        ReadState(state, record);
        if (state.IsClaimable()) TellOfFinished();
    }
}

bool SoloFactionQuestManager::IsNewSoloQuest(int64_t endTime) const
{
    const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance();
    return !factions || factions->GetSoloQuestReset() < endTime;
}
int SoloFactionQuestManager::CountClaimed() const
{
    return int(std::ranges::count_if(availableQuests, [](const auto& quest) { return quest->isClaimed; }));
}

void SoloFactionQuestManager::LoadCurrencyToImage(const Ref<Image>& image)
{
    const Ptr<CurrencyData> star = CurrencyDataManager::Instance().GetData(SOLO_FACTION_QUEST_START_CURRENCY_ID);
    if (star && image) star->LoadTextureToImage(image);
}
Ptr<CurrencyData> SoloFactionQuestManager::SoloFactionCurrency()
{
    return CurrencyDataManager::Instance().GetData(MiscParams::Instance().FactionSoloQuestRewardId);
}
