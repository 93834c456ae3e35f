#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"
#include "items/posters/PosterLevelPlan.h"

class AudioClip;
class CanvasGroup;
class MomentPosterDetailController_R57;
class MomentPosterTileScript_R57;
class MultiViewScrollerController;
class ProgressBar;
class Text;

// The tab in which a moment poster rises: shards of its superstars become experience, and each level also costs coins.
class LevelUpTabController_R57 : public Component {
    COMPONENT(LevelUpTabController_R57, Component)
public:
    void Populate(const std::string& posterItemId, const Ref<MomentPosterDetailController_R57>& detail);

    void OnClickButtonPlus();
    void OnClickButtonMinus();
    void OnClickButtonMax();
    void OnClickSelectButton(); // all superstars, or none
    void OnClickLevelUp();
    void OnClickInfoButton();
    void OnClickSearchLevel(); // what the boosts gain
    void SetSelectedSS(const PosterLevelPlan::Giver& giver);

    // Parts of the template
    Ref<MultiViewScrollerController> scroller;
    Ref<SceneObject> emptyDataGroup, posterAnchor, posterTemplate;
    Ref<ProgressBar> progress;
    Ref<SceneObject> trail; // shines at the end of the bar while that moves
    Ref<Text> selectButtonText, levelCountText, levelText, momentCoinText, softCurrencyText, maxLevelText;
    Ref<SceneObject> momentCoinMark, softCurrencyMark, currencyGroup, buttonGroup, maxLevelGroup, infoTarget, nextLevelButton,
        nextLevelAnchor;
    Ref<CanvasGroup> levelUpButton, selectButton, plusButton, minusButton, maxButton;
    Ptr<AudioClip> levelUpSound;

private:
    List<PosterLevelPlan::Giver> FindGivers() const;
    void ReloadData();
    void UpdateBarAmountUI(bool isFresh);
    void UpdateCurrencyData();
    void UpdateStateButton();
    void UpdateShardAmountUI();
    void UpdateProgressBar(int levelsBefore);
    void MoveBar(float part, float seconds);
    bool IsMaxLevelUp() const;     // the chosen shards give no further level
    bool CheckMaxCoin() const;     // the purse pays for no further level
    bool IsEnoughCurrency() const; // for the levels that are planned
    bool IsTooSoon();              // after the last press
    void ShowNotEnough(const Ref<CanvasGroup>& button);
    PosterLevelPlan::Cost Purse() const { return {currentCurrency, currentToken}; }

    Ptr<MomentPosterItem> momentPosterItem;
    Ref<MomentPosterTileScript_R57> m_tile;
    PosterLevelPlan m_plan;
    int64_t currentCurrency = 0, currentToken = 0; // when the tab was filled
    double timeToClickButton = 0;                  // real time
    bool m_isSent = false;                         // what was chosen counts once
    Tween m_bar;
};
