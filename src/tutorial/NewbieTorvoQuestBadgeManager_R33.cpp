#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "core/OptionalFields.h"
#include "events/SeasonEvents.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/NewbieTorvoQuestData_R33.h"
#include "ui/TemplateParts.h"

DESCRIBE(NewbieTorvoQuestBadgeManager_R33)
{
    FIELDS(QuestBadge, mObjBadge)
    OPTIONAL_FIELDS(isForPrize)
}
DESCRIBE(TorvoBadgeData) { OPTIONAL_FIELDS(TorvoBadge) }

using State = NewbieTorvoQuestState_R33;

static Ptr<NewbieTorvoQuest_R33> GuidingQuest(State state)
{
    if (!PlayerInfoScript::HasInstance()) return nullptr;
    const PlayerInfoScript& profile = *PlayerInfoScript::Instance();
    const Ptr<NewbieTorvoQuest_R33> quest = profile.HasTorvoQuest() ? profile.ActiveTorvoQuest() : nullptr;
    return quest && quest->State == state ? quest : nullptr;
}

using Badge = NewbieTorvoQuestBadgeManager_R33;

void Badge::Refresh()
{
    const Ptr<NewbieTorvoQuest_R33> quest = GuidingQuest(isForPrize ? State::Claimable : State::InProgress);
    const Ptr<NewbieTorvoQuestData_R33> row = quest ? quest->QuestData() : nullptr;
    Switch(mObjBadge, isForPrize ? bool(quest) : m_helps && row && row->Badges.Contains(QuestBadge));
}

void Badge::Populate(bool preCondition)
{
    m_helps = preCondition;
    isForPrize = false;
    Refresh();
}

void Badge::ShowWhenQuestClaimable()
{
    isForPrize = true;
    Refresh();
}

void Badge::OnEnabled()
{
    for (auto* event : {&ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp})
        *event += Bind(this, &Badge::Refresh);
    Refresh();
}

void Badge::OnDisabled()
{
    for (auto* event : {&ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp})
        *event -= Bind(this, &Badge::Refresh);
}

bool Badge::CheckBattleTorvoMission(const ChapterData& chapter)
{
    const Ptr<NewbieTorvoQuest_R33> quest = PlayerInfoScript::Instance()->ActiveTorvoQuest();
    const Ptr<NewbieTorvoQuestData_R33> row = quest ? quest->QuestData() : nullptr;
    const LKPlayerData& player = PlayerInfoScript::Player();
    const bool isOpen = PlayerInfoScript::League().CurrentLeagueLevel() >= chapter.GetLeagueUnlockChapter(0) &&
                        (player.isVIPActive() ? player.vipLevel() : 0) >= chapter.VipReq();
    if (!row || !isOpen) return false;
    if (row->Badges.Contains(NewbieTorvoQuestBadge::TheRoadCard)) return chapter.QuestLine() == QuestLineEnum::Main;
    const bool isTour = chapter.DailyChapter() || chapter.QuestLine() == QuestLineEnum::Recurrent;
    return isTour && row->Badges.Contains(NewbieTorvoQuestBadge::LTTourCard);
}
