#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AdvancedShopPoolItem_r47;
class FactionQoLBenefitData;
class Image;
class RewardEntry;
class RewardTileScript;
class Text;
enum class AdvancedShopFamily;

// The tile of one item on a shop's shelf.
class AdvancedShopItemUIScript_r47 : public Component {
    COMPONENT(AdvancedShopItemUIScript_r47, Component)
public:
    void Populate(const Ptr<AdvancedShopPoolItem_r47>& item, const std::string& currency, bool isPremium,
        const List<Ptr<FactionQoLBenefitData>>& benefits);
    void OnClickTile();
    void RefreshUIOnPurchased();

    // The superstar for whom a reward is; of a bag, one that it may hold. None for other things.
    static Ptr<WrestlerItem> FindSuperstar(const RewardEntry& reward);

    void OnEnabled() override;

    Ptr<AdvancedShopPoolItem_r47> shopItem;
    std::string currencyID;
    bool isPurchased = false;
    Ptr<WrestlerItem> wrestlerItem;
    float discountValue = 0, itemPrice = 0;

    // Parts of the template
    Ref<Text> badgeText, priceText, nameText;
    Ref<Image> currencyIcon;
    Ref<SceneObject> badgeObject, premiumBG, promoterBG, purchaseButton, purchasedMark;
    Ref<RewardTileScript> rewardTile;

private:
    void ShowBadge(const List<Ptr<FactionQoLBenefitData>>& benefits);
    Routine ShowBadgeFX();
    void OnPurchaseSuccess(AdvancedShopFamily family, const std::string& itemID, const std::string& poolID);
    void SetTileGrey();
    void SetTileNormal();

    bool m_hasDiscount = false, m_hasBadge = false;
    Color quantityTextColor{1, 1, 1, 1};
};
