#include "events/hubs/CareerBlitzBase.h"

#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(CareerBlitzBase)
{
    FIELDS(txtNumBattlesLeft, infoGroup)
    OPTIONAL_FIELDS(BossFightSection)
    BUTTONS(OnTap, OnGBRewardTap)
}

void CareerBlitzBase::Populate(const Ptr<FightCard>& card)
{
    GetObject().SetName(card->Data->ID);
    fightCard = card;
    FightCardManager::RestoreRun(*card);
    const ChapterData& chapter = *card->Chapter;
    Write(txtTitle, ZQXLocalization::Get(chapter.Name()));
    ShowPicture(chapter.BookTextureBanner());
    PopulateEffect(chapter.Vfx(), tourImage);
    ShowTime(card->Data->Daily || card->Data->EndTime.IsSet() ? card->GetTimeRemaining() : 0);
    ShowContests(chapter.RBEIds());
    Switch(BossFightSection, chapter.Quests().Any([](const Ptr<QuestData>& quest) { return quest->QuestBoss(); }));
    Refresh();
}

int CareerBlitzBase::GetGBRemainingNode(const FightCard& card)
{
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(card.Chapter->ID, 0);
    if (!map) return -1;
    const auto isMatch = [](const auto& node) { return node.value->NodeType == CylinderMapNodeType::Quest; };
    return std::max(0, int(std::ranges::count_if(map->MapNodesAssignDict(), isMatch)) - card.GetNextUnlockedQuestIndex());
}

void CareerBlitzBase::Refresh()
{
    const int left = GetGBRemainingNode(*fightCard);
    Switch(txtNumBattlesLeft, left >= 0);
    Write(txtNumBattlesLeft, ZQXLocalization::Fill("!!R42_BATTLES_LEFT", left));
    SetLockPanel();
    Switch(infoGroup, !IsLocked());
    ShowContestSuperstars({fightCard->GetICSSTour().get()});
    Switch(badgeObj, !IsLocked() && TakeBadge());
}

void CareerBlitzBase::OnFocusScreen() { Refresh(); }

void CareerBlitzBase::OnGBRewardTap()
{
    if (fightCard)
        UIManager::Instance()->QueuePush("frontEnd_fight_card_rewards", New<ScreenInfo>(ScreenInfo{{"currentFightCard", fightCard}}));
}
