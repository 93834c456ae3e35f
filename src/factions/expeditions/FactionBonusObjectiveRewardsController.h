#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class BonusObjectiveIconScript;
class BonusObjectiveTierReturnInfo;
class FactionBonusObjectivePoolData;
class FactionBonusObjectiveRewardsController;
class FactionBonusobjectivePossibleRewardTileScript;
class FactionMissionResponseData;
class Image;
class ScrollView;
class Text;
class UITabManager;

// A step of a bonus objective: what it brings, what it takes, and how far the superstars are.
class FactionBonusobjectiveRewardTierScript : public Component {
    COMPONENT(FactionBonusobjectiveRewardTierScript, Component)
public:
    void Init(const FactionBonusObjectivePoolData& row, const BonusObjectiveTierReturnInfo& reached,
        const FactionMissionResponseData& mission, FactionBonusObjectiveRewardsController& owner);
    void SetSelectedTier(bool isSelected);
    void OnClick();

    int tier = 0; // from 1

private:
    Ref<SceneObject> currentTier, MissionActive, tierUnlock, earnedBg;
    Ref<Text> tierUnlockText, tierTile, rewardValueText, requirementText;
    Ref<Image> rewardIcon;
    Ref<BonusObjectiveIconScript> requirementIcon;
    Ref<FactionBonusObjectiveRewardsController> popup;
};

// All steps of a mission's two bonus objectives: more pay, and more merchandise with all that may be in it.
//
//     "MissionResponseData": Ptr<FactionMissionResponseData>; "ListSS": List<std::string>, those whom the player is just choosing; "TabId":
//     int
class FactionBonusObjectiveRewardsController : public UIScreen {
    COMPONENT(FactionBonusObjectiveRewardsController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnTapCurrency() { InitTiles(0); }
    void OnTapStock() { InitTiles(1); }
    void OnClickClose() { Back(); }

    void Select(const Ref<FactionBonusobjectiveRewardTierScript>& tile); // and say what it takes

private:
    struct Objective {
        Ptr<FactionBonusObjectivePoolData> row; // may be none
        Ptr<BonusObjectiveTierReturnInfo> reached;
    };
    void InitTiles(int tab);
    void SetPossibleItems();

    Ref<Text> bonusObjectiveDescriptionText;
    Ref<SceneObject> possibleItemsSection, merchStockItems, rewardTierRoots;
    Ref<FactionBonusobjectivePossibleRewardTileScript> possibleRewardTileTemplate;
    Ref<FactionBonusobjectiveRewardTierScript> tierRewardTemplate;
    Ref<ScrollView> scrollRect;
    Ref<UITabManager> tabManager;

    Ptr<FactionMissionResponseData> missionResponeData;
    Objective objectives[2]; // by tab
    int m_tab = 0;
    List<Ref<FactionBonusobjectiveRewardTierScript>> tierRewards;
    Ref<FactionBonusobjectiveRewardTierScript> curentTierTile;
};
