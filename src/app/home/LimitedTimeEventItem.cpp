#include "app/home/LimitedTimeEventItem.h"

#include "analytics/LKAdsManager.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "events/contests/RBEEventData.h"
#include "events/hubs/EventCarouselData.h"
#include "factions/feud/FactionFeudData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventData.h"
#include "gacha/GrabBagData.h"
#include "pvp/cards/FightCard.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "store/offers/OffersDataManager.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/VIPPromotionData.h"

LimitedTimeEventItem::Source LimitedTimeEventItem::DescribeSource() const
{
    if (offer) return {9, "offer/" + offer->ID};
    if (sbgDataRes) return {10, "sbg/" + sbgDataRes->ID};
    if (subscriptionGroup) return {19, "subs/" + subscriptionGroup->ID};
    if (gachaStatus) return {29, "gacha/" + gachaStatus->Event->ID};
    if (grabBag) return {39, "grabbag/" + grabBag->ID, grabBag->DisplayName, grabBag->BagTextureStore};
    if (fightCard) return {49, "fightcard/" + fightCard->Data->ID};
    if (chapter) return {59, "quests/" + std::string(chapter->ID), std::string(chapter->BookName()), chapter->BookTexture()};
    if (factionFeud) return {69, "factionwar", factionFeud->Name, factionFeud->banner};
    if (liveEvent) return {159, "rbe/" + liveEvent->ID, liveEvent->EventName()};
    if (PvPTournament) return {199, "tournament/" + PvPTournament->ID, PvPTournament->DisplayName, PvPTournament->BannerTexture};
    return {};
}

int LimitedTimeEventItem::GetPriority() const
{
    return VipPromotion ? VipPromotion->Priority : EventCarousel ? EventCarousel->Priority : DescribeSource().priority;
}
std::string LimitedTimeEventItem::GetDescription() const { return EventCarousel ? EventCarousel->Description() : ""; }

std::string LimitedTimeEventItem::GetName() const
{
    return EventCarousel ? EventCarousel->Title() : ZQXLocalization::Get(DescribeSource().name);
}

std::string LimitedTimeEventItem::GetPicture() const
{
    return EventCarousel && !EventCarousel->Textures.empty() ? EventCarousel->Textures[0] : DescribeSource().picture;
}

bool LimitedTimeEventItem::IsRunning() const
{
    if ((EventCarousel && !EventCarousel->IsActive()) || (sbgDataRes && !sbgDataRes->IsActive())) return false;
    return EndTime == 0 || EndTime > TFUtils::EpochTime();
}

std::string LimitedTimeEventItem::GetCountDownTime() const
{
    const int64_t left = std::max<int64_t>(EndTime - TFUtils::EpochTime(), 0);
    return EndTime == 0 || !OffersData::ShowsTimer(left) ? "" : PlayerInfoScript::BuildSeasonDaysString(left);
}

void LimitedTimeEventItem::JumpToEvent() const
{
    std::string path = VipPromotion ? VipPromotion->LinkUri : EventCarousel ? EventCarousel->LinkUri : "";
    if (const std::string own = DescribeSource().link; path.empty() && !own.empty()) path = "dat.Action." + own;
    if (!path.empty() && DeepLinkManager::Instance()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://" + path, true);
}

Ref<SceneObject> LimitedTimeEventItem::SpawnAdvertisementTile(const Ref<SceneObject>& parent)
{
    if (isAdvert && !LKAdsManager::Instance()->isVideoExpectedToLoad()) return nullptr;
    const Ref<SceneObject> source = Template::Load(LiveEventAdvertisementTileScript::kTemplate);
    if (!source || !parent) return nullptr;
    const Ref<SceneObject> tile = Instantiate(source, parent);
    tile->GetComponent<LiveEventAdvertisementTileScript>()->Populate(Self(this));
    return tile;
}
