#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "store/vip/VIPLevelsData.h"

class Image;
class SceneObject;
class Text;

// One thing that a VIP level allows, with what subscriptions add to it.
class VipInfoPopupSubTileController : public Component {
    COMPONENT(VipInfoPopupSubTileController, Component)
public:
    void LoadData(const PromotionFunctionData& function, const VIPLevelsData& level, bool isActive);
    void OnClickDescriptionTooltip();

private:
    void ShowTickets(const VIPLevelsData& level);
    std::string GetTotalUpValue(const std::string& value, std::string_view title);

    PromotionFunctionData promotionData;

    // ---- Template
    Ref<Image> Icon, Background;
    Ref<Text> Title, Description, upValue, maxText;
    Ref<SceneObject> newIcon, upIcon, AmbushGroup;
    List<Ref<Text>> AmbushTickets; // three, each in a holder of its own
};

// A VIP level: its number, what it allows, and for one that is still to be reached its points and prizes.
class VipInfoPopupTileController : public Component {
    COMPONENT(VipInfoPopupTileController, Component)
public:
    void Populate(const Ptr<VIPLevelsData>& level, bool isAlwaysActive);

private:
    void LoadPromotionItem(const VIPLevelsData& level);

    // ---- Template
    Ref<Image> VipTitle, ObjPromotionItem_BG;
    Ref<Text> VipRequire, PromotionItemLevel;
    Ref<SceneObject> ObjPromotionItem, PromotionSubRoot;
    List<Ref<Image>> PrizeImages; // three
    List<Ref<Text>> PrizeAmounts;
    Ref<VipInfoPopupSubTileController> prefabPromotionSub;
};
