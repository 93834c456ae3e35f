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
class UITweenController;

// The strip above every screen but the home: title, back and home button, and what the campaign shows there. The screen stack
// calls it at each push, focus and close. What the screens say of themselves (ScreenFacts) decides whether the bar slides,
// stays, or only changes its title.
class TopMenuTitleBarController : public Singleton<TopMenuTitleBarController> {
    COMPONENT(TopMenuTitleBarController, Singleton<TopMenuTitleBarController>)
public:
    static constexpr std::string_view HomeScreenName = "frontEnd_main_menu_root";

    // ---- TopMenuTitleBarController: the bar
    void HideTitleBar(bool goBackward, const std::string& nextShowingShortName);
    void ShowTitleBar(const std::string& ShowingShortName);
    void OnClickBack();
    void OnClickHome();
    void UpdateTitleBarText(const std::string& text);
    void ShowTopMenuPVE(const std::string& bookName);
    void ShowTopMenuPVE();
    // The screen whose title is to be seen: the home's takes the bar away, and "" leaves it there without a title.
    void SetCurrentScreenName(const std::string& shortName);
    void SetCurrentScreenNameToHome() { SetCurrentScreenName(std::string(HomeScreenName)); }
    void ForceShowHomeButton();
    void SetInteractableHomeButton(bool interactable);
    bool IsTitlebarEnabled() const { return true; }
    bool IsVisible() const { return CurrentScreenName != HomeScreenName; }

    // ---- TitleBarDisplays: what the campaign shows beside the title
    // The chosen tour's stars or fight card. They answer its title, for the screens around the map.
    static std::string ShowTour();
    static std::string ShowTourAndScore();
    void OnClickStipulationRulePopup();
    void ActiveTitleBarSpecialRulesTrigger(bool active);
    void OnShowStipulation(); // the gems with rules of their own, and the way to more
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

    std::string CurrentScreenName{HomeScreenName};
    bool isClickOnAmbushButton = false; // its popup leaves the bar alone
    Ptr<FightCard> currentFightCard;    // of the chapter that is being opened
    bool isShowGemInfoRoot = false;     // the quest has special rules
    List<Ref<SceneObject>> ListGemIconInfo;
    Ref<SceneObject> GemInfoRoot;

private:
    bool HasTitle() const { return IsVisible() && !CurrentScreenName.empty(); }
    bool IsHeldByTutorial() const;
    Ptr<ChapterData> GetFocusedChapter() const;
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
    Ref<Text> preMatchScoreTxt; // between the names of the two sides
    List<Ref<Image>> MapStars;
    Ref<SceneObject> StarTallyObject, MatchStarsObject, FightCardDisplay, specialRulesInfoTrigger;
    Ref<Image> FightCardBG, FightCardBGGradient;
    Ref<ScrollTextObject> ScrollText;
    Ref<CanvasGroup> difficultDisplayCanvas;

    bool IsShowingDifficulty = false, IsShowingFightCard = false, bShowingQuestLocked = false, QuestLockInitialized = false;
    RoutineHandle m_countdown;
};
