#pragma once
#include "engine/scene/Component.h"
#include "superstars/shards/ShardPicks.h"

class AudioClip;
class CanvasGroup;
class Image;
class MultiViewScrollerController;
class ShardConversionPopupController;
class SuperStarShardFrameController;
class Text;

// Chooses the shards of others that are turned into those of one superstar.
class ShardConvertTabController : public Component {
    COMPONENT(ShardConvertTabController, Component)
public:
    void Populate(const Ptr<WrestlerItem>& target, const Ref<ShardConversionPopupController>& popup);
    void ReloadData();                                                    // what the player owns has changed
    static List<Ptr<WrestlerItem>> GiversFor(const WrestlerItem& target); // of the same class and style, with shards of their own

    double CurrentConversionShardAmount() const { return m_picks.Shards(); } // in shards of the target
    const ShardPicks& Picks() const { return m_picks; }
    void ResetShardPicked();
    void SetSelectedSS(const ShardPicks::Source& source);
    void UpdateShardConvertAmountUI();
    bool CanEnhanceOrEvo(bool showInfo); // `showInfo` tells the player why not

    void OnClickSelectButton();
    void OnClickMaxButton();
    void OnClickRefreshButton();
    void OnCickEnhanceButton();
    void OnClickInfoButton();
    void OnPressPlus() { Hold(+1); }
    void OnPressMinus() { Hold(-1); }
    void OnPointerUp();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { m_direction = 0; }

    int shardRequire = 1; // for its next evolution

    // Parts of the template
    Ref<MultiViewScrollerController> scroller;
    Ref<SuperStarShardFrameController> superStarShardFrame;
    Ref<SceneObject> emptyDataGroup, refreshObj, toolTipParent;
    Ref<Text> shardConvertAmountText, currencyAmount, selectBtnText, enhanceBtnText;
    Ref<CanvasGroup> enhanceButton, selectButton, plusButton, minusButton, maxButton;
    Ref<Image> subClassImage;
    Ptr<AudioClip> increaseClickSound;

private:
    void LoadData();
    void ShowData(bool keepPosition);
    void IncreaseShardConvertToTargetAmount(int target);
    void DecreaseShardConvertToTargetAmount(int target);
    void Hold(int direction);
    void Step(int amount);
    void ShowNotEnough();
    bool IsEnoughShard() const;
    int64_t Cost() const;
    void EvoWrestler();

    Ptr<WrestlerItem> mainWrestler;
    Ref<ShardConversionPopupController> shardConversionPopupController;
    ShardPicks m_picks;
    Map<std::string, ShardPicks::Source> lastData; // what the player has chosen outlives reloads
    int mainWrestlerShardAmount = 0;
    int m_direction = 0; // of the button that is held
    float levelHoldingValue = 0, lastLevelHoldingSpeed = 0, leveupSpeed = 1;
};
