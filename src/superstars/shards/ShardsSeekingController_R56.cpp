#include "superstars/shards/ShardsSeekingController_R56.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(ShardsSeekingController_R56) {}

void ShardsSeekingController_R56::Populate(const Ptr<WrestlerItem>& wrestler, const Ref<ShardConvertTabController>&)
{
    NOT_BUILT();
    mCurrentWrestler = wrestler;
}
void ShardsSeekingController_R56::PopulateShardIcon() { NOT_BUILT(); }
void ShardsSeekingController_R56::RefreshMiscSection(int) { NOT_BUILT(); }
void ShardsSeekingController_R56::DisplayOfferNotAvailable(bool) { NOT_BUILT(); }
bool ShardsSeekingController_R56::ShouldSendAnalyticsForThisOffer(const std::string& offerID)
{
    if (offerIDSendList.Contains(offerID)) return false;
    offerIDSendList.Add(offerID);
    return true;
}
Routine ShardsSeekingController_R56::PopRoutine() { co_return; }
void ShardsSeekingController_R56::CloseScreen() { NOT_BUILT(); }
void ShardsSeekingController_R56::OnFocus() { NOT_BUILT(); }
void ShardsSeekingController_R56::OnLostFocus() { NOT_BUILT(); }
