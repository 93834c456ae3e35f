// TourSelectController: the choice between normal, hard and hell.
#include "campaign/TourSelectController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterManager.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/MapNodeTemplateData.h"
#include "core/ZQXLocalization.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/CareerGenericTabButton.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

static constexpr int kDifficulties = 3;

// ---- Texts

static std::string StarText(const CircuitProgressInfo& progress)
{
    return std::to_string(progress.BookCurrentStars) + "/" + std::to_string(progress.BookTotalStars);
}

void TourSelectController::UpdateDifficulty()
{
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if (const CircuitProgressInfo* progress = ProgressAt(difficulty)) SetTabButton(difficulty, *progress);
    if (const CircuitProgressInfo* progress = ProgressAt(CurrentDifficulty))
        Write(DifficultyText, std::to_string(progress->BookCurrentStars) + " / " + std::to_string(progress->BookTotalStars));
    PlayerInfoScript::Player().SelectedDifficulty = CurrentDifficulty;
    if (CurrentDifficulty < bgSprByModes.Count()) bgImg->SetSprite(bgSprByModes[size_t(CurrentDifficulty)]);
}

void TourSelectController::SetTabButton(int difficulty, const CircuitProgressInfo& progress)
{
    if (listTab.Count() < kDifficulties || !progress.Chapter) return;
    listTab[size_t(difficulty)]->SetTabButton(
        StarText(progress), !progress.Chapter->IsUnlocked(difficulty), progress.Chapter->GetLeagueUnlockChapter(difficulty));
}

void TourSelectController::OnTabsMade()
{
    listTab.clear();
    for (const Ref<SceneObject>& object : uiTabManager->listTabObjects)
        if (const Ref<CareerGenericTabButton> tab = object->GetComponent<CareerGenericTabButton>()) listTab.Add(tab);
    UpdateDifficulty();
    if (!isTicketedEventR46) return;
    for (int i = 0; i < uiTabManager->GetTabConfigs().Count(); ++i) {
        const UITabManager::TabConfig& tab = uiTabManager->GetTabConfigs()[size_t(i)];
        if (tab.genericTabButtonScript) tab.genericTabButtonScript->SetVisuallyButton(tab.activeTabSprite, tab.deactiveTabSprite);
    }
}

// ---- Taps

static std::string WhyLocked(int difficulty, const ChapterData& chapter)
{
    if (difficulty == 1) return ZQXLocalization::Get("!!QUEST_HARDTIP");
    if (difficulty != 2) return "";
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(chapter.ID, 0);
    const bool isOpenForAll = LiveOpsSettingsDataManager::IsEnableHellModeAll() && map && !map->IsHellModeLocked();
    return ZQXLocalization::Get(
        PlayerInfoScript::Player().GameDifficulty != 2 || isOpenForAll ? "!!QUEST_HELLTIP_UNLOCKED" : "!!QUEST_HELLTIP");
}

void TourSelectController::OnClickDifficultySelected(int difficulty)
{
    if (!CircuitCell || difficulty < 0 || difficulty >= kDifficulties) return;
    if (!ProgressAt(difficulty)) {
        if (uiTabManager) uiTabManager->switchTabButtons(CurrentDifficulty, /*suppressEvent=*/true);
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!QUEST_DIFFICULTY_LOCKED"),
            WhyLocked(difficulty, *CircuitCell->Chapter), nullptr, ZQXLocalization::Get("!!BUTTON_OK"));
        return;
    }
    const int before = std::exchange(CurrentDifficulty, difficulty);
    PlayerInfoScript::Player().SelectedDifficulty = difficulty;
    PlayerInfoScript::Player().SetGameDifficulty(difficulty);
    UpdateDifficulty();
    if (difficulty == before) return;
    UpdateTabBadges(difficulty);
    Populate(/*keepPosition=*/true, "", /*refreshBadges=*/false);
}

// ---- What is new

BadgeGroup TourSelectController::GetBadgeGroup(const ChapterData& chapter) const
{
    const HomeHubType hub = hubType == HomeHubType::None ? chapter.HomeHubType() : hubType;
    return hub == HomeHubType::Events ? BadgeGroup::Event : BadgeGroup::Career;
}

bool TourSelectController::HasBadge(int difficulty) const
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const std::string book = book_R46 ? book_R46->ID : "";
    const auto isMarked = [&](const Ptr<ChapterData>& chapter) {
        return badges.GetBadgetStateForChapterDifficulty(GetBadgeGroup(*chapter), chapter, difficulty, book);
    };
    if (_chapters.Any([&](const Ptr<ChapterData>& chapter) { return chapter->Active() && isMarked(chapter); })) return true;
    for (const Ptr<Chapter_R46>& stage : StagesToShow(difficulty))
        if (const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(stage->ChapterID)) return isMarked(chapter);
    return false;
}

void TourSelectController::SetSingleTabBadge(int tab, bool locked)
{
    uiTabManager->SetStackState_R51(tab, !locked && tab != CurrentDifficulty && BadgingSystemManager_R48::Instance() && HasBadge(tab));
}

void TourSelectController::UpdateTabBadges(int difficulty)
{
    if (!uiTabManager) return;
    for (int tab = 0; tab < kDifficulties; ++tab) {
        if (difficulty >= 0 && difficulty < kDifficulties && tab != difficulty) continue;
        const CircuitProgressInfo* progress = ProgressAt(tab);
        SetSingleTabBadge(tab, !progress || !progress->Chapter || !progress->Chapter->IsUnlocked(tab));
    }
}
