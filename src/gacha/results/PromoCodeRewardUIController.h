#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class GachaContainerTileScript_r21;
class RewardEntry;

ENUM(BonusItemAlign, CENTER = 0, TOP, BOTTOM, LEFT, RIGHT, TOP_LEFT, TOP_RIGHT, MIDDLE_LEFT, MIDDLE_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT)

// A place for one of the items. Its cell reads "1.2:TOP".
struct BonusItemPosition {
    BonusItemPosition(const Ref<SceneObject>& placeHolder, std::string_view cell);

    Ref<SceneObject> PlaceHolder;
    float ScaleRatio = 1;
    BonusItemAlign Align = BonusItemAlign::CENTER;
};

// Rewards in cards that turn over one after the other. Parameter: "rewards". They are the player's already.
class PromoCodeRewardUIController : public UIScreen {
    COMPONENT(PromoCodeRewardUIController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;

    void Populate(const List<Ptr<RewardEntry>>& rewards);
    // Rows and places by the rule for so many items. Lines are rows, "|" parts their cells.
    List<BonusItemPosition> GenerateBonusItemsDisplayMap(int count);
    void Reset();
    virtual void OnClickClaim();
    virtual void OnClickSkip();
    void OnFinishedRevealBonusItem();
    void ClearGachaResult();
    virtual void MenuHideFunc() { ClearGachaResult(); }

    List<std::string> DisplayRuleList; // for one item, for two, and so on; the last one for all larger numbers
    Ref<SceneObject> tileGrid, containerPrefab, rowPrefab, placeHolderPrefab, bonusItemContainer, moreItemsContainer;
    Ref<SceneObject> claimButton, skipButton;
    Ref<UITweenController> claimShowTween, skipHideTween;

private:
    Routine StartReveal();

    List<Ptr<RewardEntry>> mRewardEntries;
    List<BonusItemPosition> AllPlacePositions;
    List<Ref<GachaContainerTileScript_r21>> mTileScripts; // in the order of the entries
    bool isSkip = false;
    RoutineHandle m_reveal;
};
