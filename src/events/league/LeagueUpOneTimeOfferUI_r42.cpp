#include "events/league/LeagueUpOneTimeOfferUI_r42.h"

#include "analytics/PaymentFunnel.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "events/league/LeagueHub_r42.h"
#include "events/league/PlayerLeagueData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

static const ScreenFacts s_facts(
    "frontEnd_league_up_onetime_offer", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(LeagueUpOneTimeOfferUI_r42)
{
    TEMPLATE("Prefabs/frontEnd_league_up_onetime_offer");
    FIELDS(priceText, messageText, timerGroup, timerText)
    OPTIONAL_FIELDS(mainBGImage, rewards, rewardPrefab)
    BUTTONS(OnClickBuyOffer, CloseScreenOfferAndLeagueHub)
}

Routine LeagueUpOneTimeOfferUI_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    leagueHub = info ? info->TryGet<Ref<LeagueHub_r42>>("leagueHub") : nullptr;
    m_isClosing = false;
    IAPProduct = nullptr;
    const Ptr<PlayerLeagueData> league = PlayerInfoScript::League().currentPlayerLeague->Form;
    offerData = league ? league->GetLeagueUpOnetimeOffer() : nullptr;
    storeData = offerData ? StoreDataManager::Instance().GetData(offerData->hardCurrencyPackageID) : nullptr;
    if (storeData) {
        m_isAsking = true;
        LKIAPManager::Instance()->GetProductInfoWithCallback(storeData->ProductID(), Bind(this, &LeagueUpOneTimeOfferUI_r42::OnProduct));
        constexpr double kLongest = 5;
        const double end = Clock::Real() + kLongest;
        co_await Until([&] { return !m_isAsking || Clock::Real() > end; });
    }
    if (IAPProduct && IAPProduct->localizedPrice > 0) Populate(league->Level);
    else offerData = nullptr;
    co_await UIScreen::PushRoutine(std::move(info));
}
void LeagueUpOneTimeOfferUI_r42::OnProduct(const Ptr<ZQXIAPProduct>& product)
{
    m_isAsking = false;
    IAPProduct = product;
}
void LeagueUpOneTimeOfferUI_r42::PostPush()
{
    UIScreen::PostPush();
    if (!offerData) CloseScreenOfferAndLeagueHub();
}
void LeagueUpOneTimeOfferUI_r42::Back()
{
    if (m_isClosing) UIScreen::Back();
    else CloseScreenOfferAndLeagueHub();
}

void LeagueUpOneTimeOfferUI_r42::Populate(int level)
{
    Write(messageText, ZQXLocalization::Fill("!!R42_GET_OFFER_LEAGUEUP_FASTER", level));
    Write(priceText, offerData->GetOfferPrice(IAPProduct).now);
    const int now = TFUtils::EpochTime();
    Preferences::SetInt("LEAGUE_UP_TIME", now);
    m_countdown = Countdown::Until(now + int64_t(offerData->OneTimeOfferDuration) * 60, Countdown::Source::ServerClock);
    ShowTime();
    const Ptr<OfferDisplayData> display = offerData->StoreOfferDisplayData();
    if (mainBGImage && display && !display->OfferBackgroundImage.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(display->OfferBackgroundImage, mainBGImage);
    Empty(rewards);
    List<Ptr<RewardEntry>> all = offerData->bonuses;
    if (storeData->CurrencyCountTo > 0) all.Add(New<RewardEntry>(storeData->CurrencyConvertTo, storeData->CurrencyCountTo));
    for (const Ptr<RewardEntry>& reward : all) Instantiate(rewardPrefab, rewards)->GetComponentBelow<RewardTileScript>()->Populate(reward);
}

void LeagueUpOneTimeOfferUI_r42::OnFrame()
{
    if (offerData && m_countdown.TakeNewSecond()) ShowTime();
}
void LeagueUpOneTimeOfferUI_r42::ShowTime()
{
    Switch(timerGroup, !m_countdown.IsOver());
    Write(timerText, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
}

void LeagueUpOneTimeOfferUI_r42::OnClickBuyOffer()
{
    if (!offerData || m_isClosing) return;
    PaymentFunnel::SetStep(PaymentFunnel::Step::OfferTap, offerData);
    if (offerData->IsCashOffer && storeData) return LKIAPManager::Instance()->PurchaseProduct(IAPProduct->productId, storeData->ID, "");
    if (offerData->OfferType == OfferTypeEnum::CashContract)
        MainMenuController::Instance()->OpenContractBuyScreen(offerData, &StoreMain::OfferConfirmModalCallback);
    else StoreConfirmModals::Instance()->Show(&StoreMain::OfferConfirmModalCallback, offerData, IAPProduct);
    CloseScreenOfferAndLeagueHub();
}

void LeagueUpOneTimeOfferUI_r42::CloseScreenOfferAndLeagueHub()
{
    if (std::exchange(m_isClosing, true)) return;
    List<Ref<UIScreen>> screens = {this};
    if (leagueHub) {
        leagueHub->isLeagueUp = false;
        screens.Add(leagueHub);
    }
    UIManager::Instance()->CloseTheseScreens(screens);
}
