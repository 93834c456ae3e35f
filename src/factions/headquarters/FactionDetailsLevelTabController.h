#pragma once
#include "ui/lists/ScrollerController.h"

class AllianceData;
class FactionMerchItemData;
class FactionPerkDataItem;
class Image;
class Slider;
class Text;

// Merchandise that a level adds. A tap explains it.
class FactionLevelBenefit : public Component {
    COMPONENT(FactionLevelBenefit, Component)
public:
    void Populate(const Ptr<FactionMerchItemData>& item, int amount);
    void OnClickBenefits();

private:
    Ptr<FactionMerchItemData> m_item;
    int m_amount = 0;
    Ref<Image> icon;
    Ref<Text> amountText, nameText, descriptionText; // small tiles have only the first
};

// What a level asks of a faction, and what it brings to its shelves.
class FactionDetailsLevelTabEntry : public ScrollerTileCellView {
    COMPONENT(FactionDetailsLevelTabEntry, ScrollerTileCellView)
public:
    void Populate(const Ptr<FactionPerkDataItem>& level, const Ptr<AllianceData>& faction);
    static void ShowBenefits(const FactionPerkDataItem& level, const Ref<SceneObject>& container, const Ref<SceneObject>& tile);

private:
    Ref<Text> levelText, levelRequirementText;
    Ref<SceneObject> levelCheck, missionRequirement, missionCheck; // the outing into the next tier
    Ref<Text> missionName;
    Ref<SceneObject> benefits, benefitTile, benefitsCaption, reachedVeil, nextFrame;
};

// All levels of a faction, from the one that it has reached, and what it has gathered for its next tier.
class FactionDetailsLevelTabController : public Component {
    COMPONENT(FactionDetailsLevelTabController, Component)
public:
    void Populate(const Ptr<AllianceData>& faction);
    void OnClickFactionItems(int item); // 0: common, 1: rare, 2: epic
    void OnClickTooltip();

private:
    Ptr<AllianceData> _cachedAllianceData;
    Ref<Text> levelText, xpText;
    Ref<Slider> xpProgress;
    List<Ref<Image>> factionItemImages;
    List<Ref<Text>> factionItemCounts;
    Ref<ScrollerController> scrollerCtrl;
    Ref<SceneObject> tooltipTarget;
};
