#include "store/screen/StoreOfferTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "items/CurrencyData.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/StoreEvents.h"
#include "store/vip/SubsIconPVE_r32.h"
#include "store/vip/SubVipIconController_r25.h"
#include "store/vip/VipPointVipUpTimePanelController_r25.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StoreOfferTile)
{
    FIELDS(OfferTitle, PriceText)
    OPTIONAL_FIELDS(OfferDescription, CountdownText, LimitCountText, MainBGImage, GrabbagImage, AltCurrencyIcon, timerRoot, HCPriceIcon,
        AltCurrencyRoot, NewStack, RemoveTileTween, subsIconR32, SubVipIconController, vipPointVipUptimePanelController)
    BUTTONS(OnBuyButtonClicked)
}

static void LoadPicture(const std::string& path, const Ref<Image>& image)
{
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

// ---- A bag

int StoreOfferTile::ReadPriority(const std::string& text)
{
    double priority = 0;
    return TryParseNumber(text, priority) ? RoundHalfUp(priority) : -1;
}

void StoreOfferTile::SetupGrabBag(StoreOfferCallback process, int index, const Ptr<GrabBagInfo>& bag)
{
    m_process = std::move(process);
    itemIndex = index;
    offersData = nullptr;
    grabBagInfo = bag;
    grabBagID.clear();
    const Ptr<GrabBagData> row = bag ? bag->data() : nullptr;
    if (!row) return;
    grabBagID = row->ID;
    grabBagPriority = ReadPriority(row->Priority);
    LoadPicture(row->BackgroundTexture, MainBGImage);
    LoadPicture(row->BagTextureStore, GrabbagImage);
    Write(OfferTitle, ToUpper(ZQXLocalization::Get(row->DisplayName)));
    Switch(OfferDescription, true);
    Write(OfferDescription, ZQXLocalization::Get(row->DescriptionStore));
    Write(PriceText, ZQXLocalization::GetFormattedNumber(row->Cost()));
    const bool isOnSale = bag->unclaimedCount() < 1; // one that waits to be opened does not end
    startDate = isOnSale ? row->StartTime : std::nullopt;
    endDate = isOnSale ? row->EndTime : std::nullopt;
    Write(LimitCountText, ZQXLocalization::Get("!!STORE_LIMIT") + " " + Grouped(bag->availableCount()));
    const Ptr<CurrencyData> currency = row->Curency();
    const bool isCash = !currency || currency->ID == "HardCurrency";
    Switch(HCPriceIcon, isCash);
    Switch(AltCurrencyRoot, !isCash);
    if (!isCash && AltCurrencyIcon) {
        const float scale = currency->ID == "SoftCurrency" ? 1 : 1.3f;
        currency->LoadTextureToImage(AltCurrencyIcon);
        AltCurrencyIcon->GetObject().GetTransform().SetLocalScale({scale, scale, 1});
    }
    UpdateCountdownText();
}

// ---- An offer

void StoreOfferTile::Setup(StoreOfferCallback process, const Ptr<OffersData>& offer, int index, std::optional<DateTime> start,
    std::optional<DateTime> end, const std::string& price)
{
    m_process = std::move(process);
    itemIndex = index;
    offersData = offer;
    grabBagInfo = nullptr;
    startDate = start;
    endDate = end;
    PopulatePlayerVipInfo();
    if (const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID))
        PopulateVipPointVipUptime(package->VipPoint, package->VipUptime);
    Write(OfferTitle, offer->Title());
    Switch(OfferDescription, false);
    Write(PriceText, price);
    LoadPicture(offer->StoreItemImage, MainBGImage);
    Switch(LimitCountText, offer->ShowStock);
    Write(LimitCountText, offer->Stock() == 1 ? ZQXLocalization::Get("!!STORE_ONE_TIME")
                                              : ZQXLocalization::Fill("!!STORE_STOCK_AVAILABLE", offer->Stock(), offer->StockMax));
    UpdateCountdownText();
    UpdateNewOfferStack();
}

void StoreOfferTile::PopulatePlayerVipInfo()
{
    if (!offersData) return;
    const std::string group = offersData->GetSubsNotPass();
    Switch(subsIconR32, !group.empty());
    Switch(SubVipIconController, group.empty() && offersData->VipReq > 0);
    if (subsIconR32 && !group.empty()) subsIconR32->Populate(group);
    else if (SubVipIconController && offersData->VipReq > 0) SubVipIconController->Populate(offersData->VipReq);
}

void StoreOfferTile::PopulateVipPointVipUptime(int points, int seconds)
{
    if (vipPointVipUptimePanelController)
        vipPointVipUptimePanelController->Populate(points, PlayerInfoScript::Player().vipPointBoost(), seconds);
}

void StoreOfferTile::UpdateNewOfferStack()
{
    if (offersData) Switch(NewStack, offersData->NewOffer);
}

void StoreOfferTile::OnCreated()
{
    ICMultiplayerEvent::onVIPDataChanged += Bind(this, &StoreOfferTile::OnVipChanged);
    ICMultiplayerEvent::onUpdateSubscriptionData += Bind(this, &StoreOfferTile::OnSubscriptionChanged);
}
void StoreOfferTile::OnDestroyed()
{
    ICMultiplayerEvent::onVIPDataChanged -= Bind(this, &StoreOfferTile::OnVipChanged);
    ICMultiplayerEvent::onUpdateSubscriptionData -= Bind(this, &StoreOfferTile::OnSubscriptionChanged);
}

// ---- Its end

void StoreOfferTile::UpdateCountdownText()
{
    Switch(timerRoot, endDate && !bHideTimer);
    m_countdown = endDate ? Countdown::Until(endDate->ToUnix(), Countdown::Source::ServerClock) : Countdown();
    if (endDate) Write(CountdownText, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
}

void StoreOfferTile::OnFrame()
{
    if (bHideTimer || !CountdownText || !m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    Write(CountdownText, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    if (m_countdown.IsOver()) DestroySoon(&GetObject());
}

void StoreOfferTile::HideTimer()
{
    bHideTimer = true;
    Switch(timerRoot, false);
}
void StoreOfferTile::HideLimitCount() { Switch(LimitCountText, false); }

void StoreOfferTile::Remove(Callback<> done)
{
    const auto end = [done](StoreOfferTile& self) {
        done();
        DestroySoon(&self.GetObject());
    };
    PlayTween(RemoveTileTween, Bind(this, end));
}

// ---- The tap

void StoreOfferTile::OnBuyButtonClicked()
{
    if (offersData) OffersDataManager::Instance().OfferInteracted(*offersData);
    UpdateNewOfferStack();
    OnClick();
}

void StoreOfferTile::OnClick()
{
    if (offersData) m_process(ActiveOfferInfo::WithProduct(offersData));
    else if (grabBagInfo) m_process(New<ActiveOfferInfo>(grabBagInfo));
}
