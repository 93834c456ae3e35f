#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class Button;
class CanvasGroup;
class ChapterData;
class FightCard;
class Image;
class ScrollTextObject;
class Text;
class UIScreen;
class UITweenController;

// The strip above every screen but the home: title, back and home button, and what the campaign shows there. The screen stack
// calls it at each push, focus and close; by the names of the two screens it decides whether the bar slides, stays, or only
// changes its title.
class TopMenuTitleBarController : public Singleton<TopMenuTitleBarController> {
    COMPONENT(TopMenuTitleBarController, Singleton<TopMenuTitleBarController>)
public:
    static constexpr std::string_view HomeScreenName = "frontEnd_main_menu_root";

    // --- TopMenuTitleBarController: the bar
    void HideTitleBar(bool goBackward, const std::string& nextShowingShortName);
    void ShowTitleBar(const std::string& ShowingShortName);
    void OnClickBack();
    void OnClickHome();
    void UpdateTitleBarText(const std::string& text);
    void ShowTopMenuPVE(const std::string& bookName);
    void ShowTopMenuPVE();
    void SetCurrentScreenName(const std::string& shortName) { CurrentScreenName = shortName; }
    void SetCurrentScreenNameToHome() { CurrentScreenName = HomeScreenName; }
    void ForceShowHomeButton();
    void SetInteractableHomeButton(bool interactable);
    bool IsTitlebarEnabled() const { return true; }
    bool IsVisible() const { return m_isVisible; }

    // --- TitleBarDisplays: what the campaign shows beside the title
    void OnClickStipulationRulePopup();
    void ActiveTitleBarSpecialRulesTrigger(bool active);
    void OnHideStipulation();
    void OnClickFightCardRewards();
    void ShowDifficulty(
        bool show, bool showStars = false, bool showStarTally = false, const std::string& overrideDiffLabel = {}, bool keepGemInfo = false);
    void ShowFightCardInfo(bool show);
    bool CheckCylinderFightCard();
    void SetQuestLockedTile(bool lock, const std::string& desc);
    bool CanShowChapterScore() const;
    void ShowBestChapterScore();
    void ShowBestNodeScoreInPreMatch();
    void HideBestChapterScore();
    void HideBestMatchScore();
    void UpdateChapterBestScore();
    void UpdateNodeBestScore();

    std::string CurrentScreenName{HomeScreenName}; // whose title is in place; empty while none is
    std::string ShowScreenName;                    // a title that comes or waits to come
    std::string HideScreenName;                    // one that waits to go
    bool isHomeButtonShow = false;
    bool isClickOnAmbushButton = false; // its popup leaves the bar alone
    Ptr<FightCard> currentFightCard;    // of the chapter that is being opened
    bool isShowGemInfoRoot = false;     // the quest has special rules
    List<Ref<SceneObject>> ListGemIconInfo;
    Ref<SceneObject> GemInfoRoot;

private:
    std::string GetScreenTitle(const std::string& shortName);
    std::string GetPrematchTitle();
    void StartHideTween(bool enteringMain);
    void StartShowTween(bool leavingMain);
    void OnTitleHidden();
    void OnBarHidden();
    void OnShown();
    bool IsHeldByTutorial() const;
    Ptr<ChapterData> GetFocusedChapter() const;
    void ShowDifficultyWithTally() { ShowDifficulty(true, /*showStars=*/false, /*showStarTally=*/true); }
    void ShowStarTally(int difficulty);
    void ResetFightCardPanel();
    Routine DoTimeUpdate();

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween, ShowTitleTween, HideTitleTween;
    Ref<Text> TitleBar;
    Ref<Button> homeButton;
    Ref<UITweenController> ShowDifficultyTween, HideDifficultyTween, ShowLockedCircuitTween, HideLockedCircuitTween, ShowFightCardInfoTween,
        HideFightCardInfoTween;
    Ref<Text> DifficultyLabel, StarTallyText, FightCardTimer, FightCardMatchesWon, bestChapterScoreTxt, bestMatchScoreTxt;
    List<Ref<Image>> MapStars;
    Ref<SceneObject> StarTallyObject, MatchStarsObject, FightCardDisplay, specialRulesInfoTrigger;
    Ref<Image> FightCardBG, FightCardBGGradient;
    Ref<ScrollTextObject> ScrollText;
    Ref<CanvasGroup> difficultDisplayCanvas;

    Ref<UIScreen> mHidingScreen, mShowingScreen;
    bool mLeavingHomeMenu = false, m_isVisible = false;
    bool IsShowingDifficulty = false, IsShowingFightCard = false, bShowingQuestLocked = false, QuestLockInitialized = false;
    RoutineHandle m_countdown;
};
