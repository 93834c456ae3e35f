// TopMenuTitleBarController: what the bar shows beside the title, such as rules, stars and scores.
#include "app/home/TopMenuTitleBarController.h"

#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapCylinderStackController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/ZQXLocalization.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/core/Format.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "ui/lists/ScrollTextObject.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

Ptr<ChapterData> TopMenuTitleBarController::GetFocusedChapter() const
{
    if (const Ref<MapCylinderStackController> map = FindOnStack<MapCylinderStackController>(); map && map->leagueData)
        return map->leagueData;
    if (const Ref<TourSelectController> tours = FindScreen<TourSelectController>())
        return ChapterDataManager::Instance().GetData(tours->FocusTour);
    const Ref<PVECircuitSelectController> circuits = FindScreen<PVECircuitSelectController>();
    return circuits ? circuits->FocusChapter : nullptr;
}

// ---- The chosen tour

static Ptr<ChapterData> ChosenTour()
{
    const Ref<MapCylinderStackController> map = FindOnStack<MapCylinderStackController>();
    if (map && map->leagueData) return map->leagueData; // a short tour's map opens without the list of tours
    const Ref<TourSelectController> tours = FindScreen<TourSelectController>();
    return tours && !tours->FocusTour.empty() ? ChapterDataManager::Instance().GetData(tours->FocusTour) : nullptr;
}

std::string TopMenuTitleBarController::ShowTour()
{
    TopMenuTitleBarController& bar = *Instance();
    if (bar.CheckCylinderFightCard()) {
        bar.ShowFightCardInfo(true);
        return std::string(bar.currentFightCard->Chapter->Name());
    }
    bar.ShowDifficulty(true, /*showStars=*/false, /*showStarTally=*/true);
    const Ptr<ChapterData> tour = ChosenTour();
    if (!tour) return "";
    const std::string book = ZQXLocalization::Get(tour->BookName()), name = ZQXLocalization::Get(tour->Name());
    return book == name ? name : book + " - " + name;
}

std::string TopMenuTitleBarController::ShowTourAndScore()
{
    Instance()->UpdateChapterBestScore();
    return ShowTour();
}

// ---- Special rules

void TopMenuTitleBarController::OnClickStipulationRulePopup() { UIManager::Instance()->QueuePush("frontEnd_popup_stipulation_rules"); }
void TopMenuTitleBarController::ActiveTitleBarSpecialRulesTrigger(bool active) { Switch(specialRulesInfoTrigger, active); }
void TopMenuTitleBarController::OnShowStipulation()
{
    Switch(GemInfoRoot, true);
    difficultDisplayCanvas->SetInteractable(true);
}
void TopMenuTitleBarController::OnHideStipulation()
{
    Switch(GemInfoRoot, false);
    difficultDisplayCanvas->SetInteractable(false);
}

// ---- Difficulty and stars

void TopMenuTitleBarController::ShowDifficulty(
    bool show, bool showStars, bool showStarTally, const std::string& overrideDiffLabel, bool keepGemInfo)
{
    if (isClickOnAmbushButton) return;
    if (!show) {
        if (std::exchange(IsShowingDifficulty, false)) HideDifficultyTween->Play();
        if (!keepGemInfo)
            for (const Ref<SceneObject>& gem : ListGemIconInfo) Switch(gem, false);
        return;
    }
    Switch(MatchStarsObject, showStars);
    Switch(StarTallyObject, showStarTally);
    constexpr const char* kNames[] = {"!!MODE_NORMAL", "!!MODE_HARD", "!!MODE_HELL"};
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    const bool isKnown = difficulty >= 0 && difficulty < 3;
    const std::string name = isKnown ? ZQXLocalization::Get(kNames[difficulty]) : "";
    DifficultyLabel->SetText(overrideDiffLabel.empty() ? name : overrideDiffLabel);
    if (showStarTally) ShowStarTally(difficulty);
    if (showStars) {
        const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
        int stars = 0;
        if (quest) PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, stars);
        for (int i = 0; i < MapStars.Count(); ++i) MapStars[size_t(i)]->SetColor(i < stars ? Color{1, 1, 1, 1} : Color{0, 0, 0, 1});
    }
    if (HideDifficultyTween->AnyTweenPlaying()) HideDifficultyTween->ForceEnd(); // or it would win
    if (!std::exchange(IsShowingDifficulty, true)) ShowDifficultyTween->Play();
    if (isShowGemInfoRoot) OnShowStipulation();
}

void TopMenuTitleBarController::ShowStarTally(int difficulty)
{
    constexpr int kStarsPerQuest = 3;
    int total = 0, maximum = 0;
    if (const Ptr<ChapterData> chapter = GetFocusedChapter()) {
        for (const Ptr<QuestData>& quest : chapter->QuestsWithDifficulty(difficulty)) {
            int stars = 0;
            PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, stars);
            total += std::max(stars, 0);
            maximum += kStarsPerQuest;
        }
        if (ChapterDataManager::IsFTUEChapter(*chapter)) maximum -= kStarsPerQuest;
        const Ptr<ChapterProgress_R46> progress =
            chapter->IsTicketedEventR46() ? PVEUtils_R46::GetChapterProgressById(chapter->ID, difficulty) : nullptr;
        if (progress) total = progress->GetCurrentStar();
    }
    StarTallyText->SetText(Grouped(total) + "/" + Grouped(maximum));
}

// ---- Fight cards

void TopMenuTitleBarController::OnClickFightCardRewards()
{
    if (currentFightCard) FightCardManager::Instance()->DisplayRewardsScreen(currentFightCard);
}

void TopMenuTitleBarController::ResetFightCardPanel()
{
    FightCardDisplay->GetTransform().SetLocalPosition({0, 70, 0});
    if (const Ref<CanvasGroup> group = FightCardDisplay->GetComponent<CanvasGroup>()) group->SetAlpha(0);
}

bool TopMenuTitleBarController::CheckCylinderFightCard()
{
    const Ref<PVECircuitSelectController> circuits = FindScreen<PVECircuitSelectController>();
    if (circuits && (circuits->currentMode == MenuType::PVECircuitSelect || circuits->currentMode == MenuType::PVECircuitSelect_Missions))
        return false;
    if (!currentFightCard) ResetFightCardPanel();
    return bool(currentFightCard);
}

void TopMenuTitleBarController::ShowFightCardInfo(bool show)
{
    if (!show || TopMenuController::IsHeadingHome() || !currentFightCard) {
        if (!CheckCylinderFightCard()) {
            ResetFightCardPanel();
        } else if (std::exchange(IsShowingFightCard, false)) {
            HideFightCardInfoTween->Play();
            HideTitleTween->Play();
        }
        m_countdown.Stop();
        return;
    }
    const FightCard& card = *currentFightCard;
    UpdateTitleBarText(std::string(card.Chapter->Name()));
    m_countdown.Stop();
    m_countdown = StartRoutine(DoTimeUpdate());
    FightCardMatchesWon->SetText(ZQXLocalization::Get("!!FC_MATCHES_WON") + ": " + Grouped(card.GetNextUnlockedQuestIndex()));
    FightCardBG->SetColor(card.Data->SecondaryColor_1());
    FightCardBGGradient->SetColor(card.Data->PrimaryColor_1());
    if (std::exchange(IsShowingFightCard, true)) return;
    ShowFightCardInfoTween->Play();
    ShowTitleTween->Play();
}

Routine TopMenuTitleBarController::DoTimeUpdate()
{
    while (currentFightCard) {
        FightCardTimer->SetText(currentFightCard->DescribeTimeLeft());
        co_await Seconds(1);
    }
}

// ---- Best scores of chapters that count them

static Ptr<ChapterProgress_R46> CurrentChapterProgress()
{
    const Ptr<Chapter_R46>& chapter = PlayerInfoScript::Books().currentChapter;
    return chapter ? PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, PlayerInfoScript::Player().GameDifficulty) : nullptr;
}
static Ptr<QuestProgress_R46> CurrentQuestProgress(const Ptr<ChapterProgress_R46>& chapter)
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    return chapter && quest ? PVEUtils_R46::GetQuestProgressById(chapter, quest->ID) : nullptr;
}
static void ShowScore(const Ref<Text>& label, const char* key, int score)
{
    if (!label) return;
    label->GetObject().SetActive(true);
    label->SetText(ZQXLocalization::Fill(key, score));
}
static void HideScore(const Ref<Text>& label)
{
    if (!label) return;
    label->GetObject().SetActive(false);
    label->SetText("");
}

bool TopMenuTitleBarController::CanShowChapterScore() const
{
    const Ptr<Chapter_R46>& chapter = PlayerInfoScript::Books().currentChapter;
    return chapter && chapter->ActiveScoring && !(chapter->Book() && chapter->Book()->IsWebGrandTour);
}

void TopMenuTitleBarController::ShowBestChapterScore()
{
    HideScore(preMatchScoreTxt);
    const Ptr<ChapterProgress_R46> chapter = CurrentChapterProgress();
    if (!chapter) return;
    ShowScore(bestChapterScoreTxt, "!!R46_BEST_CHAPTER_SCORE", chapter->Best);
    const Ptr<QuestProgress_R46> quest = CurrentQuestProgress(chapter);
    if (PlayerInfoScript::State().CurrentActiveQuest) ShowScore(bestMatchScoreTxt, "!!R46_BEST_MATCH_SCORE", quest ? quest->Best : 0);
}

void TopMenuTitleBarController::ShowBestNodeScoreInPreMatch()
{
    const Ptr<QuestProgress_R46> quest = CurrentQuestProgress(CurrentChapterProgress());
    HideBestChapterScore(); // which would lie on the player's name there
    if (quest) ShowScore(preMatchScoreTxt, "!!R46_BEST_MATCH_SCORE", quest->Best);
}

void TopMenuTitleBarController::UpdateNodeBestScore()
{
    if (const Ptr<QuestProgress_R46> quest = CurrentQuestProgress(CurrentChapterProgress()))
        ShowScore(bestMatchScoreTxt, "!!R46_BEST_MATCH_SCORE", quest->Best);
}

void TopMenuTitleBarController::UpdateChapterBestScore()
{
    if (CanShowChapterScore()) ShowBestChapterScore();
}

void TopMenuTitleBarController::HideBestChapterScore() { HideScore(bestChapterScoreTxt); }
void TopMenuTitleBarController::HideBestMatchScore()
{
    HideScore(bestMatchScoreTxt);
    HideScore(preMatchScoreTxt);
}

// ---- The banner of a chapter that is still locked

void TopMenuTitleBarController::SetQuestLockedTile(bool lock, const std::string& desc)
{
    constexpr int kHell = 2;
    if (ScrollText) ScrollText->ResetText(desc);
    if (PlayerInfoScript::Player().GameDifficulty == kHell) {
        const Ptr<ChapterData> chapter = GetFocusedChapter();
        const Ptr<MapNodeTemplateData> map =
            chapter ? ChapterManager::Instance()->GetChapterMapTemplateData(std::string(chapter->ID), 0) : nullptr;
        lock = lock || (map && map->IsHellModeLocked()) || !LiveOpsSettingsDataManager::IsEnableHellModeAll();
    }
    if (std::exchange(QuestLockInitialized, true) && bShowingQuestLocked == lock) return;
    bShowingQuestLocked = lock;
    (lock ? ShowLockedCircuitTween : HideLockedCircuitTween)->Play();
}
