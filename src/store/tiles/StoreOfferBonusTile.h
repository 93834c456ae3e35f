#pragma once
#include "engine/scene/Component.h"

class GrabBagData;
class RewardEntry;
class RewardTileScript;
class Text;
class UICSSBonusIconStore_R44;

// A reward in the question before a purchase. A tap explains it.
class StoreOfferBonusTile : public Component {
    COMPONENT(StoreOfferBonusTile, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry, float scale);
    void SetFactionBonusLabel(bool isFactionBonus); // the player's whole faction gets it
    void OnClick();
    static void ShowGrabBagInfo(const Ptr<GrabBagData>& bag, const std::string& bonusDescription);

    Ref<RewardTileScript> face;
    Ref<SceneObject> lblFactionBonus;
    Ref<UICSSBonusIconStore_R44> cssBonusIcon;

private:
    Ptr<RewardEntry> mEntry;
    bool bFactionBonus = false;
};
