/*
 * Shows one tile of the circuit list and handles its taps. CircuitTileScript_r25 picks the normal
 * or the VIP look and passes the cell to the CircuitTileScript inside it, whose Populate fills in
 * names, stars, locks, rewards and badges. After that OnFrame renews the remaining time, and
 * events renew the VIP, subscription and quest badges. OnClick hands the cell to the screen, whose
 * SelectActiated flag is shared by its tiles and lets one selection through at a time. Two
 * routines play the opening and the completion of a book, with mUnlocking set while they run.
 */
#include "campaign/CircuitTileScript.h"

#include "app/home/BottomMenuController.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/TourSelectController.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "social/DeepLinkManager.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/SubsIconPVE_r32.h"
#include "store/vip/SubVipIconController_r25.h"
#include "store/vip/VipUltil_R25.h"
#include "tutorial/TutorialController.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(CircuitTileScript_r25) { FIELDS(NormalTile, VipTile) }

DESCRIBE(CircuitTileScript)
{
    FIELDS(SelectButton, NameText, ProgressText, LeagueDesc, TimeLimitText, StackText, TalentMinText, TalentMaxText, BookImage)
    FIELDS(TimerObject, StackRootNode, LockedGroup, MaintenanceGroup, CompletedGroup, RecommendedTalentObject, LootObject, LootPrefab)
    FIELDS(CircuitSelectSound, UnlockSound)
    OPTIONAL_FIELDS(BookTitle, BookUnlockVFX, VFXRootNode, LootCount, VFXSpawnDelay, CompleteTween, LockText)
    OPTIONAL_FIELDS(mSubsIconsParent, mSubsIconsPvEScript, SubVipIconController, mTorvoQuestBadges)
    BUTTONS(OnClick)
}

void CircuitTileScript_r25::Populate(const Ref<PVECircuitSelectController>& screen, const Ptr<CircuitTileCell>& cell)
{
    // An empty cell leaves the tile as it was.
    if (!cell || !cell->Chapter) return;
    GetObject().SetName(cell->Chapter->ID); // among rows that look alike, each can be found
    const bool isForSubscribers = screen->subscriptionToursDict.Contains(cell->Chapter->BookID());
    // Without a VipTile in the template even a VIP chapter uses the normal look. The subscription
    // flag is passed on either way.
    const bool isForVip = (cell->Chapter->VipReq() >= 1 || isForSubscribers) && VipTile;
    Switch(NormalTile, !isForVip);
    Switch(VipTile, isForVip);
    circuitTileScript = (isForVip ? VipTile : NormalTile)->GetComponent<CircuitTileScript>();
    circuitTileScript->Populate(screen, cell, isForSubscribers);
}

// ---- What it shows

void CircuitTileScript::Populate(const Ref<PVECircuitSelectController>& screen, const Ptr<CircuitTileCell>& cell, bool isSubscriptionTour)
{
    circuitSelectController = screen;
    mIsSubscriptionTour = isSubscriptionTour;
    Cell = cell;
    const ChapterData& chapter = *cell->Chapter;
    // Hidden first, so that a tile filled again for another chapter keeps no old icons.
    // ShowSubscriptions turns them on again.
    Switch(mSubsIconsParent, false);
    Switch(TimerObject, chapter.LimitedTimeChapter());
    Write(TimeLimitText, "");
    timeCounter = 1; // the time is there at once
    Write(NameText, ZQXLocalization::Get(chapter.IsBook() ? chapter.BookName() : chapter.Name()));
    Switch(LeagueDesc, chapter.IsBook());
    if (chapter.IsBook()) Write(LeagueDesc, ZQXLocalization::Get(chapter.BookDescription()));
    UpdateStarCount();
    Switch(CompletedGroup, chapter.DailyChapter() && cell->Complete);
    PVECircuitSelectController::LoadTexture(chapter.BookTexture(), BookImage);
    if (BookTitle) BookTitle->SetColor(chapter.BookTitleColor());
    // This has to precede the update, which returns early in several cases without touching the
    // node.
    Switch(StackRootNode, false);
    UpdateNewQuestStackCountR30();
    if (SelectButton) SelectButton->SetInteractable(true);

    const bool isBeingMended = chapter.IsBook() && TourSelectController::IsUnderMaintenance(chapter);
    Switch(MaintenanceGroup, isBeingMended);
    // Maintenance takes precedence: a locked book being worked on shows the maintenance sign and
    // not the lock as well.
    Switch(LockedGroup, !cell->Unlocked && !isBeingMended);
    // Only the lowest difficulty counts for this text; a chapter open there shows none, even if
    // the harder ones are closed.
    Write(LockText, chapter.IsUnlocked(0) ? "" : ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", chapter.GetLeagueUnlockChapter(0)));
    // info() is null only for a cell without a chapter, and the chapter was already needed above.
    const CircuitTileInfo& info = *cell->info();
    Switch(RecommendedTalentObject, info.talent.has_value());
    if (info.talent) {
        Write(TalentMinText, Grouped(info.talent->min));
        Write(TalentMaxText, Grouped(info.talent->max));
    }
    ShowRewards(info);
    // The icons have to be filled before PopulatePlayerVipInfo, which refreshes only those that
    // are switched on.
    if (isSubscriptionTour) ShowSubscriptions();
    PopulatePlayerVipInfo();
    RefreshTorvoQuestBadgesUI();
}

void CircuitTileScript::UpdateStarCount()
{
    Write(ProgressText, Grouped(Cell->Progress.CurrentStars) + " / " + Grouped(Cell->Progress.TotalStars));
}

void CircuitTileScript::ShowRewards(const CircuitTileInfo& info)
{
    Switch(LootObject, !info.rewards.empty());
    if (!LootObject || !LootPrefab) return;
    // Removes the tiles of an earlier call, which would otherwise pile up.
    Empty(LootObject);
    // LootCount is the upper limit: with 3 and five rewards, the first three are shown.
    for (int i = 0; i < std::min(LootCount, info.rewards.Count()); ++i) {
        const Ref<RewardTileScript> tile = Instantiate(LootPrefab, LootObject)->GetComponentBelow<RewardTileScript>();
        tile->Populate(info.rewards[size_t(i)], {.rootScale = 0.75f, .hidesAmount = true});
        tile->SetAmountText(""); // the quests tell how many
        tile->OnTap = Bind(this, &CircuitTileScript::OnClickRewardTile);
    }
}

// The list of circuits stays in view below the reward's popup.
void CircuitTileScript::OnClickRewardTile(const Ptr<RewardEntry>& reward)
{
    if (circuitSelectController) circuitSelectController->hideOnFocusLost = false;
    InventoryModalsScript::ShowReward(reward);
}

void CircuitTileScript::ShowSubscriptions()
{
    if (!mSubsIconsParent) return;
    constexpr float kBesideVip = -65, kAlone = 8;
    const Vector3 place = mSubsIconsParent->GetTransform().GetLocalPosition();
    // Only the horizontal place changes; the template's height and depth are kept. The icons move
    // left to leave room for the VIP icon, if the chapter has one.
    mSubsIconsParent->GetTransform().SetLocalPosition({Cell->Chapter->VipReq() > 0 ? kBesideVip : kAlone, place.y, place.z});
    mSubsIconsParent->SetActive(true);
    const List<std::string> groups = circuitSelectController->subscriptionToursDict.Get(Cell->Chapter->BookID());
    // Spare icons are hidden, and groups beyond the number of icons are not shown: four groups
    // with three icons show the first three.
    for (size_t i = 0; i < mSubsIconsPvEScript.size(); ++i) {
        Switch(mSubsIconsPvEScript[i], i < groups.size());
        if (i < groups.size()) mSubsIconsPvEScript[i]->Populate(groups[i]);
    }
}

// Runs at the end of Populate and again at each VIP or subscription event. Such an event can
// arrive before the tile has a cell, hence the check.
void CircuitTileScript::PopulatePlayerVipInfo()
{
    if (!Cell || !Cell->Chapter) return;
    if (mIsSubscriptionTour)
        for (const Ref<SubsIconPVE_r32>& icon : mSubsIconsPvEScript)
            if (icon && icon->GetObject().IsActiveItself()) icon->OnSubscriptionUpdate();
    const int level = Cell->Chapter->VipReq();
    Switch(SubVipIconController, level > 0);
    if (SubVipIconController && level > 0) SubVipIconController->Populate(level);
}

void CircuitTileScript::RefreshTorvoQuestBadgesUI()
{
    // Without the quest the badges are left as they are. With it, they are told either answer, so
    // a badge can also be taken back.
    if (mTorvoQuestBadges.empty() || !PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    const bool isAsked = Cell && Cell->Chapter && NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(*Cell->Chapter);
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(isAsked);
}

// The preference holds a map by chapter id. For the main line the mere presence of the id counts.
// For the other lines the value is a time up to which the chapter counts as viewed: with 5000
// stored it is viewed at 5000 and new again at 5001. A missing id reads as 0 and so as new.
static bool HasBeenViewed(const ChapterData& chapter)
{
    const Value viewed = Json::Parse(Preferences::GetText(ChapterData::kViewedPreference));
    if (!viewed.IsMap()) return false;
    switch (chapter.QuestLine()) {
    case QuestLineEnum::Main: return viewed.Contains(chapter.ID);
    case QuestLineEnum::Recurrent:
    case QuestLineEnum::Daily:
    case QuestLineEnum::Event: return TFUtils::LoadULong(viewed, chapter.ID, 0) >= TFUtils::EpochTimeUint();
    default: return false;
    }
}

void CircuitTileScript::UpdateNewQuestStackCountR30()
{
    const ChapterData& chapter = *Cell->Chapter;
    // Nothing is marked as new during the first tutorial, nor on a tile that the player cannot
    // open yet; the next line does the same for a VIP level the player lacks.
    if (!TutorialController::IsFTUEComplete() || !Cell->Unlocked) return;
    if (chapter.VipReq() >= 1 && !PlayerInfoScript::Player().HasFunction(chapter.VipReq())) return;
    Write(StackText, ZQXLocalization::Get("!!PERK_STATUS_NEW"));
    // Views are kept in the preferences of this device, so stars from elsewhere serve as proof
    // that a main chapter is known.
    const bool hasStars = chapter.QuestLine() == QuestLineEnum::Main && Cell->Progress.CurrentStars > 0; // seen on another device
    Switch(StackRootNode, !hasStars && !HasBeenViewed(chapter));
}

void CircuitTileScript::OnFrame()
{
    constexpr float kInterval = 1;
    timeCounter += Clock::GameDelta();
    // The counter has to exceed one second. Populate sets it to exactly 1, so the next frame with
    // any time in it passes, and after that about one frame a second does.
    if (timeCounter <= kInterval || !Cell || !Cell->Chapter || !Cell->Chapter->LimitedTimeChapter()) return;
    timeCounter = 0;
    // This call also updates whether the chapter is active, so the tile keeps that state current
    // while it is shown.
    const int64_t seconds = Cell->Chapter->CheckChapterAvailability();
    // Zero or less clears the text, which covers both a closed chapter and one without an end.
    Write(TimeLimitText, seconds > 0 ? PlayerInfoScript::BuildSeasonDaysString(seconds) : "");
}

// ---- Taps

Ref<SceneObject> CircuitTileScript::GetSelectButtonObject() const { return SelectButton ? &SelectButton->GetObject() : nullptr; }

void CircuitTileScript::OnClick()
{
    const Ptr<ChapterData> chapter = Cell ? Cell->Chapter : nullptr;
    if (!chapter || !circuitSelectController) return;
    if (!TourSelectController::MayEnter(*chapter)) return;
    // A jump by deep link may still enter a daily chapter that is complete.
    if (!DeepLinkManager::IsJumping() && chapter->DailyChapter() && Cell->Complete)
        return Tell("!!DAILY_LEAGUE_NOT_ACCESSIBLE", "!!DAILY_LEAGUE_NOT_ACCESSIBLE_BODY");
    // A second tap while a selection is under way is ignored.
    if (circuitSelectController->SelectActiated) return;
    if (PVECircuitSelectController::TellIfOver(chapter)) return;

    // Set only after the checks above have passed; otherwise a refused tap would block the other
    // tiles of the list. It comes before the selection, so that taps during it are already
    // ignored.
    circuitSelectController->SelectActiated = true;
    circuitSelectController->SelectCircuitTile(Cell, /*byDeepLink=*/false);
    PlaySound(CircuitSelectSound);
    // A locked tile is still handed to the screen, but it does not count as viewed.
    if (!Cell->Unlocked) return;
    // The view is saved before the menu's count is refreshed.
    chapter->SaveViewedChapter();
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->UpdateFightStackCount();
}

// ---- Back from the map: the book opens, or is complete

void CircuitTileScript::StartBookUnlockSequence()
{
    // Set before the routine starts, so the tile counts as busy from this call on and not from the
    // routine's first step.
    mUnlocking = true;
    StartRoutine(Unlock());
}

Routine CircuitTileScript::Unlock()
{
    // The lock is put back on, since Populate has already hidden it for an unlocked cell and the
    // opening would not be seen.
    Switch(LockedGroup, true);
    co_await Seconds(VFXSpawnDelay);
    const Ref<ParticleCanvasController> effects = ParticleCanvasController::Instance();
    // The effect is optional; without it the sound and the opening still follow.
    if (effects && BookUnlockVFX && VFXRootNode) effects->SpawnVFX(BookUnlockVFX, &VFXRootNode->GetTransform());
    PlaySound(UnlockSound);
    // A short delay lets the effect begin before the lock disappears.
    co_await Seconds(0.1);
    Switch(LockedGroup, false);
    mUnlocking = false;
}

void CircuitTileScript::StartBookCompleteSequence()
{
    mUnlocking = true;
    StartRoutine(Complete());
}

Routine CircuitTileScript::Complete()
{
    // Populate may already show the sign of completion. It is taken away for two seconds, so that
    // its return is noticed.
    Switch(CompletedGroup, false);
    co_await Seconds(2);
    Switch(CompletedGroup, true);
    co_await PlayToEnd(CompleteTween);
    // The tile stays busy until the tween has ended, not just until the sign is back.
    mUnlocking = false;
}

// ---- Changes

void CircuitTileScript::OnCreated()
{
    // PopulatePlayerVipInfo is overloaded, and the cast selects the form that takes the bool which
    // these events send. onUpdateVipInfo sends nothing and needs the other form.
    const auto onStatus = Bind(this, static_cast<void (CircuitTileScript::*)(bool)>(&CircuitTileScript::PopulatePlayerVipInfo));
    if (const Ref<PlayerVipInfoManager> vip = PlayerVipInfoManager::Instance()) {
        vip->onUpdateVipInfo += Bind(this, static_cast<void (CircuitTileScript::*)()>(&CircuitTileScript::PopulatePlayerVipInfo));
        vip->onCheckVipAndSubscriptiveStatusOfPlayer += onStatus;
    }
    ICMultiplayerEvent::onUpdateSubscriptionData += onStatus;
    ICMultiplayerEvent::onSubscriptionVerify += onStatus;
    ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess += Bind(this, &CircuitTileScript::RefreshTorvoQuestBadgesUI);
}

void CircuitTileScript::OnDestroyed()
{
    // Mirrors OnCreated: each handler is removed with the same target and the same overload it was
    // added with. A subscription added there needs its counterpart here.
    const auto onStatus = Bind(this, static_cast<void (CircuitTileScript::*)(bool)>(&CircuitTileScript::PopulatePlayerVipInfo));
    // The manager may be gone before the tile, so its existence is checked first. The events of
    // ICMultiplayerEvent do not depend on it and are released in either case.
    if (PlayerVipInfoManager::HasInstance()) {
        const Ref<PlayerVipInfoManager> vip = PlayerVipInfoManager::Instance();
        vip->onUpdateVipInfo -= Bind(this, static_cast<void (CircuitTileScript::*)()>(&CircuitTileScript::PopulatePlayerVipInfo));
        vip->onCheckVipAndSubscriptiveStatusOfPlayer -= onStatus;
    }
    ICMultiplayerEvent::onUpdateSubscriptionData -= onStatus;
    ICMultiplayerEvent::onSubscriptionVerify -= onStatus;
    ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess -= Bind(this, &CircuitTileScript::RefreshTorvoQuestBadgesUI);
}
