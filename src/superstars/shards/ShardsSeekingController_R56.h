#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ContextualUpsellPopupController_R45;
class RewardRedirectList;
class ShardConvertTabController;
class SuperStarShardFrameController;
class UITweenController;

// Where the shards of a superstar can be found or bought.
class ShardsSeekingController_R56 : public Component {
    COMPONENT(ShardsSeekingController_R56, Component)
public:
    void Populate(const Ptr<WrestlerItem>& wrestler, const Ref<ShardConvertTabController>& tab); // without either only forgets
    void PopulateShardIcon();                                                                    // after a purchase
    void RefreshMiscSection(int rows);                                                           // sources that came late
    void DisplayOfferNotAvailable(bool shown);                                                   // there is nothing to buy
    bool ShouldSendAnalyticsForThisOffer(const std::string& offerID);                            // once for each

    // What the popup around it goes through.
    Routine PopRoutine();
    void CloseScreen();
    void OnFocus();
    void OnLostFocus();

    void OnDisabled() override;

    std::string purchaseOfferID;

    // Parts of the template
    Ref<SuperStarShardFrameController> wrestlerTile;
    Ref<SceneObject> miscNotAvailableText, offerNotAvailableText;
    Ref<RewardRedirectList> redirectList;
    Ref<UITweenController> ShowListTween;
    Ref<ContextualUpsellPopupController_R45> contextualUpsell; // the offers that have them

private:
    void PopulateMiscSection();
    void PopulateOfferSection();
    Routine WaitToUpdateScroller();

    Ptr<WrestlerItem> mCurrentWrestler;
    int shardRequireAmount = 0, currentShardAmount = 0;
    List<std::string> offerIDSendList;
};
