#include "events/hubs/CareerTourItemBase.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MainMenuController.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(CareerTourItemBase)
{
    FIELDS(txtTourProgress, txtTourTalent)
    OPTIONAL_FIELDS(completedPanel, talentGroup)
    BUTTONS(OnTap, OnTourRewardTap)
}

void CareerTourItemBase::Populate(const Ptr<ChapterData>& tour)
{
    GetObject().SetName(tour->ID); // among tiles that look alike, each can be found
    chapterData = tour;
    cell = tour->GetCircuitTileCell();
    Write(txtTitle, ZQXLocalization::Get(tour->IsBook() ? tour->BookName() : tour->Name()));
    ShowPicture(tour->BookTexture());
    PopulateEffect(tour->Vfx(), tourImage);
    const std::optional<TalentRange>& talent = cell->info()->talent;
    Switch(talentGroup, talent.has_value());
    if (talent) Write(txtTourTalent, Format("{0}-{1}", Grouped(talent->min), Grouped(talent->max)));
    ShowTime(tour->CheckChapterAvailability());
    ShowContests(tour->RBEIds());
    SetLockPanel();
    ShowStars();
    if (cssBonusIcon) cssBonusIcon->Populate(tour->Quests(), IsLocked());
    CheckBadgeState();
}

void CareerTourItemBase::ShowStars()
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->GetStarProgress(*cell);
    const StarProgress& stars = cell->Progress;
    Write(txtTourProgress, Format("{0}/{1}", stars.CurrentStars, stars.TotalStars));
    Switch(completedPanel, !IsLocked() && stars.TotalStars > 0 && stars.CurrentStars >= stars.TotalStars);
}

void CareerTourItemBase::SetLockPanel() { ShowLeagueLock(!chapterData->IsUnlocked(0), chapterData->GetLeagueUnlockChapter(0)); }

void CareerTourItemBase::CheckBadgeState() { Switch(badgeObj, !IsLocked() && BadgingSystemManager_R48::HasInstance() && HasBadge()); }

void CareerTourItemBase::OnFocusScreen()
{
    SetLockPanel(); // the player may have become a VIP meanwhile
    ShowStars();
    if (cssBonusIcon && !IsLocked()) cssBonusIcon->OnFocusScreen();
    CheckBadgeState();
}

void CareerTourItemBase::OnTourRewardTap()
{
    if (!chapterData) return;
    List<Ptr<ChapterData>> open = ChapterDataManager::Instance().GetChapterListByBookID(chapterData->BookID());
    open.RemoveIf([](const Ptr<ChapterData>& chapter) {
        chapter->CheckChapterAvailability();
        return !chapter->Active();
    });
    if (!open.empty()) UIManager::Instance()->QueuePush("frontEnd_tour_reward_popup_r34", New<ScreenInfo>(ScreenInfo{{"Book", open}}));
}
