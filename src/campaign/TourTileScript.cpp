/*
 * Fills the rows of the tour list and answers taps on them. A TourTileCell is the record of one
 * row and reads its boss, theme and talent scores from the chapter's map once. TourTileScript_r25
 * is the row itself: it shows one of its two tiles, hands it the record, and decides on the badge.
 * TourTileScript draws that tile and keeps its lock state, which SetUILockState turns into texts,
 * colours and switches. Populate must run first, since taps, timers and refreshes all work from
 * the Cell it stores, and its steps depend on each other's order.
 */
#include "campaign/TourTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/PVEUtils_R505.h"
#include "events/SeasonEvents.h"
#include "store/vip/SubVipIconController_r25.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(TourTileScript_r25) { FIELDS(NormalTile, NormalTile_R46, VipBadge, badgeIcon) }

DESCRIBE(TourTileScript)
{
    FIELDS(PromptText, ProgressionText, TalentText, StatusText, PortraitImage, SkylineImage, StatusFade, LockedGroup, FauxGoButton,
        SelectButton)
    FIELDS(NewColor, LockedColor, UnlockedColor, ReplayColor, LockedThemeColor, ContinueThemeColor, ReplayThemeColor)
    FIELDS(ThemeColorImages)
    OPTIONAL_FIELDS(
        TimeLockText, LockedBossGrey, VFXRootNode, TourUnlockVFX, MapLoadSound, ThemeColorDarkFrac, VFXSpawnDelay, ThemeColorImagesDark)
    OPTIONAL_FIELDS(BossFightSection, LeaderboardButton, GrandTourRuleButton, ClaimButton)
    OPTIONAL_FIELDS(FreeText, ChapterCostSection, ChapterCurrencySection, btnViewTour, btnClaim, btnLocked, EndedTourText, ChapterCostText)
    OPTIONAL_FIELDS(RankText, timerTxt, timerR505DescTxt, lblViewTour, chapterTimer, LeaderboardUIGrayEffect)
    OPTIONAL_FIELDS(SubVipIconController, mTorvoQuestBadges, cssBonusIcon)
    BUTTONS(OnClick, OnClickLeaderBoard, OnClickGrandTourRule, OnClickClaimButton)
}

// Compared with GameDifficulty in SetUILockState, where this difficulty has locks of its own.
static constexpr int kHell = 2;

// ---- The row's record

void TourTileCell::UpdateCSSData()
{
    // Appends without emptying iTourLst first, so one call per record is enough. The tile hands
    // the list to cssBonusIcon.
    if (Chapter) iTourLst.AddAll(Chapter->QuestsWithDifficulty(PlayerInfoScript::Player().SelectedDifficulty));
}

void TourTileCell::UpdateCSSDataR46(const Chapter_R46& chapter)
{
    // The chapter's own difficulty counts here, not the one the player has selected. Quests
    // without a table row at that difficulty are left out.
    for (const Ptr<Quest_R46>& quest : chapter.Quests)
        if (const Ptr<QuestData> row = QuestDataManager::GetDataWithDifficulty(quest->QuestID, chapter.diff)) iTourLst.Add(row);
}

static Color ColorOfGem(GemType gem)
{
    switch (gem) {
    case GemType::Red: return {0.91f, 0, 0.15f, 1};
    case GemType::Blue: return {0.12f, 0.63f, 0.93f, 1};
    case GemType::Green: return {0, 0.74f, 0, 1};
    case GemType::Yellow: return {0.94f, 0.95f, 0.05f, 1};
    case GemType::Purple: return {0.53f, 0.06f, 0.74f, 1};
    default: return {0.21f, 0.18f, 0.21f, 1};
    }
}

// Null when there is no map, when the node has no assignment, or when the assignment names no
// quest. Callers rely on this instead of checking each step.
static Ptr<QuestData> QuestAt(const Ptr<MapNodeTemplateData>& map, const std::string& node)
{
    const Ptr<MapNodeClass> place = map ? map->MapNodesAssignDict().Get(node) : nullptr;
    return place && !place->qid.empty() ? QuestDataManager::GetDataWithDifficulty(place->qid, PlayerInfoScript::Player().GameDifficulty)
                                        : nullptr;
}

// Either fails before writing anything, or fills the boss fields and returns true, which ends the
// search in ReadMap.
bool TourTileCell::ReadBoss(const Ptr<MapNodeTemplateData>& map, const std::string& node)
{
    const Ptr<QuestData> quest = QuestAt(map, node);
    const Ptr<QuestLoadoutData> foe = quest ? quest->SetLoadout() : nullptr;
    if (!foe) return false;
    BossWrestler = WrestlerDataManager::Instance().GetData(foe->WrestlerID());
    BossTalentScore = quest->GetRecommendedTalentScore(/*returnAverageForMultipleOpponents=*/false);
    // If the opponent cannot be built, bossGemColor keeps its earlier value; the other boss fields
    // are still filled.
    if (const Ptr<WrestlerItem> boss = PVEPrepScreenController::BuildOpponentWrestler(*foe, 1))
        bossGemColor = ColorOfGem(boss->GetMainGemType());
    int stars = 0;
    // The call on the left fills stars before the right side tests it, so the order of the two
    // conditions matters. One star is enough for a defeat.
    isBossDefeated = PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, stars) && stars >= 1;
    return true;
}

void TourTileCell::ReadMap()
{
    constexpr int kUsualTalent = 300;
    // The flag is set before any work, so the map is read at most once per record, even when none
    // is found. That lets Populate call this on each refill without parsing the nodes again.
    if (std::exchange(m_isRead, true)) return;
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(Chapter->ID, 0);
    if (!map) return;
    // Stands until a quest on node Q1 replaces it.
    RecommendedTalentScore = kUsualTalent;
    // The theme ends up in a texture path and in the theme lookup. An empty one becomes "Generic"
    // and so loads "UI/Skylines/Skyline_Generic"; "Marlow_Tut" shares the look of "Marlow".
    BGTheme = map->BGTheme.empty() ? "Generic" : map->BGTheme == "Marlow_Tut" ? "Marlow" : map->BGTheme;
    // Two maps are at work: the one for difficulty 0 gives the theme and the node layout, while
    // the chapter's own says which quest sits on each node.
    const Ptr<MapNodeTemplateData> own = Chapter->MapTemplateData();
    for (const Value& node : MapNodeTemplateDataManager::GetMapNodeTemplateFromBlueprintsZip(map->MapNodeJson)) {
        const std::string id = TFUtils::LoadString(node, "nid", "Q1");
        // A boss that can be read ends the loop, so Q1 sets the recommended score only if it is
        // listed earlier; otherwise 300 remains. A boss node that cannot be read is still
        // considered as Q1.
        if (TFUtils::LoadBool(node, "b", false) && ReadBoss(own, id)) return;
        if (id != "Q1") continue;
        if (const Ptr<QuestData> first = QuestAt(own, id))
            RecommendedTalentScore = first->GetRecommendedTalentScore(/*returnAverageForMultipleOpponents=*/true);
    }
}

// ---- The row

void TourTileScript_r25::Populate(
    const Ref<TourSelectController>& screen, const Ptr<TourTileCell>& cell, HomeHubType hub, CareerMenuController::CareerType careerType)
{
    _chapter = cell->Chapter;
    book_R46 = cell->bookR46;
    _diff = cell->Difficulty;
    _careerType = careerType;
    if (!_chapter) return;
    GetObject().SetName(_chapter->ID); // among rows that look alike, each can be found
    _hubType = hub;
    // Without an R46 tile in the template, a ticketed chapter falls back to the normal tile.
    const bool isTicketed = _chapter->IsTicketedEventR46() && NormalTile_R46;
    Switch(NormalTile, !isTicketed);
    Switch(NormalTile_R46, isTicketed);
    // Must be set before the tile is filled: its Populate ends in CheckBadge, which comes back to
    // this row and reads the Cell through tourTileScript. The hub, difficulty and career type
    // above are needed there too.
    tourTileScript = isTicketed ? NormalTile_R46 : NormalTile;
    tourTileScript->Populate(screen, cell, this);
    // Comes after the tile's Populate, because that is what works out isPremiumChapter.
    Switch(VipBadge, _chapter->VipReq() > 0 && !tourTileScript->isPremiumChapter); // the tile has a sign of its own
}

void TourTileScript_r25::CheckBadgeState(bool locked)
{
    if (!_chapter || !badgeIcon) return;
    // A row opened without a hub goes by the hub of its chapter.
    const HomeHubType hub = _hubType == HomeHubType::None ? _chapter->HomeHubType() : _hubType;
    bool isNew = false;
    // A locked tour does not look up its badge, so the badge is not used up and can still appear
    // once the tour opens.
    if (!locked && BadgingSystemManager_R48::Instance()) {
        if (hub == HomeHubType::Career) isNew = CheckBadgeStateForCareerTours();
        else if (hub == HomeHubType::Events) isNew = CheckBadgeStateForEventTours();
    }
    const Ptr<TourTileCell> cell = tourTileScript ? tourTileScript->Cell : nullptr;
    const bool isPlayed = cell && cell->Progress && cell->Progress->CurrentStars > 0;
    // Stars already won hide the badge, but by now its stored state has been cleared all the same.
    badgeIcon->SetActive(isNew && !isPlayed);
}

// Reads and clears in one go: true means that the badge was set until now. The next check gets
// false, unless the badge is set again meanwhile, and turns the icon off.
static bool TakeBadge(BadgeGroup group, const Ptr<ChapterData>& chapter, int difficulty, const std::string& book)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const std::string id = BadgingSystemManager_R48::GetChapterBadgeID(chapter->ID, difficulty, book);
    if (!badges.GetBadgeState(group, id)) return false;
    badges.SetBadgeState(group, id, false);
    badges.SetCrossDiffBadgeForUnlockedChapter(group, chapter, difficulty, false, book);
    return true;
}

bool TourTileScript_r25::CheckBadgeStateForEventTours()
{
    return TakeBadge(BadgeGroup::Event, _chapter, _diff, book_R46 ? book_R46->ID : "");
}

bool TourTileScript_r25::CheckBadgeStateForCareerTours()
{
    // Daily tours keep their badges in a separate store, by chapter and difficulty; the other
    // careers share the Career group, with no book in the id.
    if (_careerType != CareerMenuController::CareerType::Daily) return TakeBadge(BadgeGroup::Career, _chapter, _diff, "");
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    if (!badges.GetDailyChapterBadgeState(_chapter, _diff)) return false;
    badges.SetDailyChapterBadgeState(_chapter, _diff, false);
    badges.SetCrossDiffBadgeForUnlockedDailyChapter(_chapter, _diff, false);
    return true;
}

// ---- The tile

void TourTileScript::Populate(const Ref<TourSelectController>& screen, const Ptr<TourTileCell>& cell, const Ref<TourTileScript_r25>& row)
{
    tourController = screen;
    parentTile = row;
    Cell = cell;
    // Populate runs again on every refresh, so the old binding is removed first; otherwise each
    // run would add another and one event would fill the tile several times.
    screen->didRefreshPVEProgress -= Bind(this, &TourTileScript::FillAgain);
    screen->didRefreshPVEProgress += Bind(this, &TourTileScript::FillAgain);
    // ShowTalent and the lock colours below use what this reads.
    cell->ReadMap();
    ShowTalent();
    diff = PlayerInfoScript::Player().SelectedDifficulty;
    // Has to precede SetUILockState, which picks its colours by isPremiumChapter.
    ShowVipRequirement();
    SetUILockState(false);
    // A tile can be filled again, so both locks start open. UpdateTimeLock repaints only when
    // timeLocked changes; a leftover true would make it skip painting a chapter that is still
    // closed.
    progressionLocked = timeLocked = false;
    Write(TimeLockText, "");

    const ChapterData& chapter = *cell->Chapter;
    const std::string name = ToUpper(ZQXLocalization::Get(chapter.Name()));
    Write(StatusText, name);
    if (SkylineImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/Skylines/Skyline_" + cell->BGTheme, SkylineImage);
    progressionLocked = !PlayerInfoScript::Progress().IsChapterUnlocked(diff, cell->Chapter);
    // IsLockedState also looks at chapterR46, which ShowTalent has set by now. Ticketed chapters
    // never go through the time lock.
    if (IsLockedState()) SetUILockState(true);
    else if (!chapter.IsTicketedEventR46()) UpdateTimeLock();
    UpdateStarCount();
    Switch(PortraitImage, bool(cell->BossWrestler));
    if (PortraitImage && cell->BossWrestler)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(cell->BossWrestler->PortraitTextureBig(), PortraitImage);
    RefreshTorvoQuestBadgesUI();
    if (chapter.IsTicketedEventR46()) PopulateTicketed();

    if (cssBonusIcon) cssBonusIcon->Populate(cell->iTourLst, LockedGroup && LockedGroup->IsActiveItself());
    if (cell->bookR46 && cell->bookR46->IsWebGrandTour) {
        Switch(LeaderboardButton, false);
        Switch(GrandTourRuleButton, true);
        // Evaluates the lock once more after PopulateTicketed, so that a round still to come is
        // drawn as locked.
        SetUILockState(IsLockedState());
    }
    // Last, because it passes on overrideLocked. On a screen opened by a link, filling the tile
    // does not use up badges.
    if (!screen->OpenByDeeplink) CheckBadge();
}

void TourTileScript::FillAgain()
{
    if (Cell && tourController) Populate(tourController, Cell, parentTile);
}

void TourTileScript::ShowTalent()
{
    int least = Cell->RecommendedTalentScore, most = Cell->BossTalentScore;
    if (Cell->Chapter->IsTicketedEventR46()) {
        chapterR46 = PVEUtils_R46::GetChapterById(Cell->Chapter->ID, PlayerInfoScript::Player().GameDifficulty);
        if (!chapterR46) return;
        if (Cell->BossWrestler && !Cell->BossWrestler->PortraitTextureBig().empty())
            chapterR46->SetBossImageLinks(Cell->BossWrestler->PortraitTextureBig());
        Switch(LeaderboardButton, !chapterR46->LeaderboardID.empty());
        if (!chapterR46->LeaderboardID.empty()) {
            chapterR46->UpdateLeaderboardState();
            SetRankLeaderBoard_R46();
        }
        // For a ticketed chapter, the range of the R46 chapter replaces the scores read from the
        // map.
        least = chapterR46->MinTalent;
        most = chapterR46->MaxTalent;
    }
    Write(TalentText, Grouped(least) + " - " + Grouped(most));
}

void TourTileScript::ShowVipRequirement()
{
    // Uses the map of the selected difficulty, unlike ReadMap, which takes the one for 0. A
    // chapter without a map needs no VIP level.
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(Cell->Chapter->ID, diff);
    const int level = map ? map->VipReq() : 0;
    isPremiumChapter = level > 0;
    Switch(SubVipIconController, isPremiumChapter);
    if (SubVipIconController && isPremiumChapter) SubVipIconController->Populate(level);
}

void TourTileScript::UpdateStarCount()
{
    const StarProgress stars = Cell->Progress.value_or(StarProgress());
    Write(ProgressionText, Grouped(stars.CurrentStars) + " / " + Grouped(stars.TotalStars));
}

void TourTileScript::OnFocusScreen()
{
    if (cssBonusIcon && LockedGroup && !LockedGroup->IsActiveItself()) cssBonusIcon->OnFocusScreen();
    CheckBadge();
}

void TourTileScript::CheckBadge()
{
    // Passes overrideLocked rather than IsLockedState, so the time lock and the rules of
    // SetUILockState count as well.
    if (parentTile) parentTile->CheckBadgeState(overrideLocked);
}

void TourTileScript::RefreshTorvoQuestBadgesUI()
{
    if (mTorvoQuestBadges.empty() || !Cell || !PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    const bool isAsked = Cell->Index == 1 && NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(*Cell->Chapter);
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(isAsked);
}

// ---- Open or locked

bool TourTileScript::IsLockedState() const
{
    if (progressionLocked) return true;
    return Cell->bookR46 && Cell->bookR46->IsWebGrandTour && chapterR46 && PVEUtils_R505::IsIncoming(*chapterR46);
}

void TourTileScript::SetThemeColor(const Color& color)
{
    for (const Ref<Image>& image : ThemeColorImages)
        if (image) image->SetColor(color);
    // The factor darkens the colour, and alpha is then put back to 1 so the image stays opaque.
    // With 0.5, a red of 0.8 becomes 0.4.
    for (const Ref<Image>& image : ThemeColorImagesDark)
        if (image) image->SetColor((color * ThemeColorDarkFrac).WithAlpha(1));
}

Color TourTileScript::OpenThemeColor() const
{
    // A theme's own colour wins; only without one does the state of the boss decide.
    if (const Ptr<MapThemeData> theme = MapThemeDataManager::Instance().GetData(Cell->BGTheme)) return theme->GetTourTileColor();
    return Cell->isBossDefeated ? ReplayThemeColor : ContinueThemeColor;
}

// The argument is a request: true always locks, but false can still end up locked at the hardest
// difficulty. Read overrideLocked for the result.
void TourTileScript::SetUILockState(bool locked)
{
    overrideLocked = locked;
    if (PlayerInfoScript::Player().GameDifficulty == kHell && !locked) {
        const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(Cell->Chapter->ID, 0);
        // At difficulty 2 the tile opens only if the map does not lock the mode and the live
        // setting allows it. With the setting off, SetUILockState(false) therefore draws a locked
        // tile.
        overrideLocked = (map && map->IsHellModeLocked()) || !LiveOpsSettingsDataManager::IsEnableHellModeAll();
    }
    Write(PromptText, ZQXLocalization::Get(overrideLocked ? "!!LOCKED" : Cell->isBossDefeated ? "!!REPLAY" : "!!CONTINUE"));
    Switch(LockedGroup, overrideLocked);
    Switch(FauxGoButton, !overrideLocked);
    if (LockedBossGrey) LockedBossGrey->SetComponentEnabled(overrideLocked);
    // The button is only ever enabled here; locking leaves it as it was.
    if (!overrideLocked && SelectButton) SelectButton->SetInteractable(true);
    constexpr Color kPremiumGround = Color::FromBytes(0xDD, 0xB7, 0x6F);
    SetThemeColor(overrideLocked ? LockedThemeColor : isPremiumChapter ? kPremiumGround : OpenThemeColor());
    if (StatusFade) {
        constexpr Color kPremium = Color::FromBytes(0xD4, 0x4B, 0xCC);
        const Color open = isPremiumChapter ? kPremium : Cell->isBossDefeated ? ReplayColor : UnlockedColor;
        StatusFade->SetColor(overrideLocked ? LockedColor : open);
    }
}

void TourTileScript::UpdateTimeLock()
{
    const bool wasLocked = timeLocked;
    const int64_t seconds = Cell->Chapter->CheckChapterAvailability();
    timeLocked = Cell->Chapter->LimitedTimeChapter() && !Cell->Chapter->Active();
    // Called about once a second, so the tile is repainted only when the lock changes. The
    // countdown text is written each time and is blank at zero or below.
    if (timeLocked && !wasLocked) SetUILockState(true);
    if (!timeLocked && wasLocked) SetUILockState(false);
    Write(TimeLockText, seconds > 0 ? PlayerInfoScript::BuildSeasonDaysString(seconds) : "");
}

void TourTileScript::OnFrame()
{
    constexpr float kInterval = 1;
    if (!Cell || !Cell->Chapter || Cell->Chapter->IsTicketedEventR46()) return;
    timeCounter += Clock::GameDelta();
    // The counter restarts at 0 and drops the excess, so the gap depends on the frame length:
    // frames of 0.4 s give 0.4, 0.8, 1.2 and an update on the third.
    if (timeCounter <= kInterval) return;
    timeCounter = 0;
    // A tour locked by progress is left alone; otherwise the end of its time lock would draw it as
    // open.
    if (!IsLockedState()) UpdateTimeLock();
}

void TourTileScript::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &TourTileScript::RefreshTorvoQuestBadgesUI);
    // The same three events must be listed in OnDisabled, or a disabled tile would go on receiving
    // them.
    for (auto* event : {&ICMultiplayerEvent::OnGetLeaderboardRank_R46, &ICMultiplayerEvent::OnUpdateLeaderboardRank,
             &ICMultiplayerEvent::OnClaimLeaderboardReward})
        *event += Bind(this, &TourTileScript::UpdateChapterUIOnLeaderBoardUpdate);
}

void TourTileScript::OnDisabled()
{
    for (auto* event : {&ICMultiplayerEvent::OnGetLeaderboardRank_R46, &ICMultiplayerEvent::OnUpdateLeaderboardRank,
             &ICMultiplayerEvent::OnClaimLeaderboardReward})
        *event -= Bind(this, &TourTileScript::UpdateChapterUIOnLeaderBoardUpdate);
    // This binding was made in Populate, not in OnEnabled, so a tile that is enabled again hears
    // of progress only after its next Populate.
    if (tourController) tourController->didRefreshPVEProgress -= Bind(this, &TourTileScript::FillAgain);
}

// ---- A tap

void TourTileScript::OnClick()
{
    // Once a tour has been selected, further taps are ignored, so two maps are not opened at once.
    if (!Cell || !tourController || tourController->TourSelected) return;
    bookR46 = PVEUtils_R46::GetBook();
    const Ptr<ChapterData> chapter = Cell->Chapter;
    const bool isTicketed = chapter->IsTicketedEventR46();
    if (isTicketed && bookR46 && bookR46->IsWebGrandTour && newChapterDataR46 &&
        (PVEUtils_R505::IsIncoming(*newChapterDataR46) || PVEUtils_R505::IsExpired(*newChapterDataR46)))
        return;
    // Applies to rounds other than the qualification itself: if the player has leaderboard data
    // from it and the book is not enterable, he is told so and nothing opens.
    if (const Ptr<Chapter_R46> first = isTicketed && bookR46 ? bookR46->GrandTourQualificationRound : nullptr;
        first && first != newChapterDataR46 && first->CurrentPlayerLBData.Count() > 0 && !PVEUtils_R505::IsEnterable(*bookR46))
        return Toast("!!R505_GRANDTOUR_UNQUALIFIED_BANNER_TOOLTIP");
    if (isTicketed && isChaptedEnded) { // nobody can enter any more
        // A reward waiting to be claimed goes before the leaderboard; with neither, the tap has no
        // effect.
        if (btnClaim && btnClaim->IsActiveItself()) OnClickClaimButton();
        else if (chapterR46 && !chapterR46->LeaderboardID.empty()) OnClickLeaderBoard();
        return;
    }
    if (!isTicketed && PVECircuitSelectController::TellIfOver(chapter)) return;
    tourController->SetTourSelected(std::string(chapter->ID));
    // Without a boss the path is set to empty, so the portrait of an earlier choice does not
    // linger.
    tourController->SetChapterWrestlerImage(Cell->BossWrestler ? Cell->BossWrestler->PortraitTextureBig() : "");
    TourSelectController::ProceedToCylinderMap(chapter);
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) map->PlayMapSound(MapLoadSound);
    PlayerInfoScript::Books().currentChapter = newChapterDataR46;
}

// ---- The boss before it has been beaten

void TourTileScript::StartUnlockSequence()
{
    mUnlocking = true;
    StartRoutine(UnlockSequence());
}

Routine TourTileScript::UnlockSequence()
{
    // Only paints the locked look for the duration of the effect; overrideLocked and the prompt
    // stay untouched until SetUILockState below.
    if (StatusFade) StatusFade->SetColor(LockedColor);
    Switch(LockedGroup, true);
    co_await Seconds(VFXSpawnDelay);
    const Ref<ParticleCanvasController> effects = ParticleCanvasController::Instance();
    if (effects && TourUnlockVFX && VFXRootNode) effects->SpawnVFX(TourUnlockVFX, &VFXRootNode->GetTransform());
    co_await Seconds(0.1);
    SetUILockState(false);
    // Must follow SetUILockState, which colours StatusFade itself and would overwrite NewColor.
    // Premium tours keep the colour given there.
    if (StatusFade && !isPremiumChapter) StatusFade->SetColor(NewColor);
    mUnlocking = false;
}
