#include "store/screen/shortage/NotEnoughCurrencyPopupController.h"

#include "analytics/PaymentFunnel.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "core/Language.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagModalScript.h"
#include "store/offers/OffersManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/PopupRow.h"
#include "store/screen/StoreSubscriptionTile.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using Popup = NotEnoughCurrencyPopupController;

DESCRIBE(NotEnoughCurrencyPopupController::ImageText) { FIELDS(text1, text2, coin, cash) }
DESCRIBE(NotEnoughCurrencyPopupController)
{
    TEMPLATE("Prefabs/frontEnd_NotEnoughCurrency_Popup");
    FIELDS(root, titleText, suggestText, imageText)
    OPTIONAL_FIELDS(scrollView, notInBattle)
}
static const ScreenFacts s_facts(Popup::templateName, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

Routine NotEnoughCurrencyPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup);
    if (!info) co_return;
    co_await OffersManager::WaitForSegment();
    LKIAPManager& store = *LKIAPManager::Instance();
    store.Init();
    store.onReceivedProductData += Bind(this, &Popup::OnReceivedSubsPackData);
    mCloseAction = info->TryGet<Callback<>>("CloseAction");
    isFromCoinFlow = false;
    upsellsCoins = info->KeyExists("Gold");
    const int64_t missing = info->TryGet<int>(upsellsCoins ? "Gold" : "Cash");
    need = New<NeededPurchase>(upsellsCoins ? "SoftCurrency" : "HardCurrency", missing, info->TryGet<Callback<>>("Action"));
    InitCurrency(upsellsCoins, missing);
    for (const Ref<SceneObject>& part : notInBattle) Switch(part, !SceneFlowManager::InBattleScene());
    constexpr int kOrder = 250, kOrderInBattle = 169;
    if (const Ref<Canvas> canvas = GetComponent<Canvas>())
        canvas->SetSortingOrder(SceneFlowManager::InBattleScene() ? kOrderInBattle : kOrder);
    store.GetAllProductData();
    std::string offers;
    for (const Ptr<ActiveOfferInfo>& offer : listActiveOffer) offers += (offers.empty() ? "" : ";") + offer->ID();
    PaymentFunnel::SetStepNECLoaded(offers.empty() ? "null" : offers);
    co_await UIScreen::PushRoutine(info);
}

Routine NotEnoughCurrencyPopupController::PopRoutine()
{
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->onReceivedProductData -= Bind(this, &Popup::OnReceivedSubsPackData);
    std::exchange(mCloseAction, nullptr)();
    co_await UIScreen::PopRoutine();
}

// ---- What is missing, and what brings it

void NotEnoughCurrencyPopupController::ImageText::Init(const std::string& content, int64_t value, bool isCoin) const
{
    constexpr std::string_view kStart = " <color", kEnd = "</color>";
    const bool isAmountFirst = Language::CurrentLanguage() == LanguageCode::KO || Language::CurrentLanguage() == LanguageCode::JA;
    const size_t mark = isAmountFirst ? content.rfind(kEnd) : content.find(kStart);
    const size_t cut = mark == content.npos ? content.size() : mark + (isAmountFirst ? kEnd.size() : 1);
    const std::string first = content.substr(0, cut), second = content.substr(cut), amount = ZQXLocalization::GetFormattedNumber(value);
    Write(text1, isAmountFirst ? Format(first, amount) : first);
    Write(text2, isAmountFirst ? second : Format(second, amount));
    Switch(coin, isCoin);
    Switch(cash, !isCoin);
}

void NotEnoughCurrencyPopupController::InitCurrency(bool isGold, int64_t missing)
{
    const auto text = [isGold](const char* ofCoins, const char* ofCash) { return isGold ? ofCoins : ofCash; };
    Write(titleText, ZQXLocalization::Get(text("!!WARNING_NOTENOUGH_SOFTCURRENCY", "!!WARNING_NOTENOUGH_HARDCURRENCY")));
    imageText.Init(ZQXLocalization::Get(text("!!R26_UPSELL_NEED_MORE_COINS_1", "!!R26_UPSELL_NEED_MORE_CASH_1")), missing, isGold);
    Write(suggestText, ZQXLocalization::Fill(text("!!R26_UPSELL_NEED_MORE_COINS_2", "!!R26_UPSELL_NEED_MORE_CASH_2"),
                           ZQXLocalization::GetFormattedNumber(missing)));
    listActiveOffer.clear();
    populatedSubsPack.clear();
    const Ptr<ActiveOfferInfo> package = isGold ? SetGoldTile(missing) : SetCashTile(missing);
    if (package) listActiveOffer.Add(package);
    const int price = package && package->storeData ? package->storeData->PriceInUSD() : 0;
    if (const Ptr<ActiveOfferInfo> offer = InitOffer(missing, isGold, price)) listActiveOffer.Add(offer);
    InitOfferTile();
}

void NotEnoughCurrencyPopupController::InitOfferTile()
{
    while (root->ChildCount() > 0) DestroyNow(&root->GetChild(root->ChildCount() - 1)); // the children are counted below
    for (const Ptr<StoreRowData>& row : StoreRowData::Combine(listActiveOffer))
        PopupRow::Add(root, row, Bind(this, &Popup::OnClickOfferTileCallback), {});
}

// ---- The subscription that brings coins for joining

static constexpr std::string_view kCoinGroup = "QBRX";

void NotEnoughCurrencyPopupController::OnReceivedSubsPackData(const List<Ptr<ZQXIAPProduct>>&, const std::string&)
{
    if (!need || isFromCoinFlow) return;
    if (listActiveOffer.Count() < 2) InitCurrency(upsellsCoins, need->missing); // packages without a product are left out
    const Ptr<PlayerSubsData> record =
        upsellsCoins ? PlayerInfoScript::Subscriptions().GetPlayerSubsData(std::string(kCoinGroup)) : nullptr;
    const Ptr<SubscriptionGroupData> group = record ? record->SubsGroup() : nullptr;
    if (!group || !record->IsFirstTimeSubscriber() || populatedSubsPack.Contains(group->ID)) return;
    const std::string* const coins = group->SignUpRewards.Find("SoftCurrency");
    int64_t amount = 0;
    if (!coins || !TryParseNumber(*coins, amount) || amount < need->missing) return;
    const Ref<SceneObject> tileTemplate = UITemplates::GetPrefab("frontEnd_store_subs_tile");
    if (!tileTemplate) return;
    constexpr float kScale = 0.91f;
    const Ref<SceneObject> tile = Instantiate(tileTemplate, root);
    if (tile->ChildCount() > 0) tile->GetChild(0).GetTransform().SetLocalScale({kScale, kScale, kScale});
    populatedSubsPack.Add(group->ID);
    tile->GetComponentBelow<StoreSubscriptionTile>(Inactive::Include)->SetupForSubsTile(record, Bind(this, &Popup::OnClickSubsTile));
    if (root->ChildCount() > 2) StartRoutine(ScrollDown());
}

// There is more than one sees.
Routine NotEnoughCurrencyPopupController::ScrollDown()
{
    constexpr float kDuration = 1.5f;
    for (float left = kDuration; left > 0; left -= Clock::GameDelta()) {
        co_await NextFrame();
        if (scrollView) scrollView->SetNormalizedPosition({0, left / kDuration});
    }
}

void NotEnoughCurrencyPopupController::OnClickSubsTile(const std::string& group) { SubscriptionOfferDetailController_r32::Open(group); }

// ---- Buying

void NotEnoughCurrencyPopupController::StepAside(bool aside)
{
    const Ref<GrabBagModalScript> bag = UIManager::Instance()->TryGetScreen<GrabBagModalScript>();
    for (const Ref<UIScreen>& screen : {Ref<UIScreen>(this), Ref<UIScreen>(bag)})
        if (screen && screen->GetObject().IsActive()) aside ? screen->RunOutroWithCallback(nullptr) : screen->RunIntroWithCallback(nullptr);
}

void NotEnoughCurrencyPopupController::ProcessNotEnoughCurrencyToAnPurchaseOffer(const Ptr<OffersData>& offer)
{
    const std::string& currency = offer->AlternativeCostID;
    const bool isCash = currency == "HardCurrency", isCoins = currency == "SoftCurrency";
    if (!isCash && !isCoins) return ContextualUpsellPopupController_R45::Open(currency);
    const int64_t missing = offer->AlternativeCostAmount - PlayerInfoScript::Resources().GetCurrencyAmount(currency);
    need = New<NeededPurchase>(currency, missing, nullptr);
    isFromCoinFlow = isFromCoinFlow || isCash;
    if (isCash) // then the offer can be bought, once, and the popup has done its part
        need->next = Bind(this, [offer](Popup& self) {
            self.need->next = nullptr;
            self.isFromCoinFlow = false;
            self.OfferConfirmOfferModalCallback(true, offer);
        });
    InitCurrency(isCoins, missing);
}

void NotEnoughCurrencyPopupController::OnBought(bool success)
{
    if (!isFromCoinFlow) ShortagePopup::OnBought(success);
    else StepAside(false);
}
