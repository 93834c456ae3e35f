#include "gacha/results/PromoCodeUIController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/SCSManager.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "data/LiveOpsSettingsData.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "store/StoreRequests.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"

static constexpr const char* kScreen = "frontEnd_promo_code_popup";
static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(PromoCodeUIController)
{
    TEMPLATE("Prefabs/frontEnd_promo_code_popup");
    FIELDS(buttonRedeem, promoCodeInputField)
    BUTTONS(OnClickRedeem)
}

// "larkspur://dat.Action.promo/CODE"
static Routine OpenPromoCode(DeepLink link)
{
    if (LiveOpsSettingsDataManager::EnablePromoCode())
        co_await Jump::ToScreen(kScreen, New<ScreenInfo>(ScreenInfo{{"promoCodeFromDeeplink", link.Part(0)}}));
}
static const DeepLinkTarget s_link("promo", &OpenPromoCode, SceneFlowManager::ReturnLocation::PromoRedeem);

// ---- Typing

bool PromoCodeUIController::CheckInputCode(std::string_view text)
{
    constexpr size_t kShortest = 6, kLongest = 25;
    const auto isAllowed = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); };
    return text.size() >= kShortest && text.size() <= kLongest && std::ranges::all_of(text, isAllowed);
}

void PromoCodeUIController::Setup() { promoCodeInputField->changed += Bind(this, &PromoCodeUIController::HandleOnInputPromoCodeChanged); }

Routine PromoCodeUIController::PushRoutine(Ptr<ScreenInfo> info)
{
    DeepLinkManager::Instance()->ResetStartLocationFlag();
    const std::string code = info ? info->TryGet<std::string>("promoCodeFromDeeplink") : "";
    promoCodeInputField->SetText(code);
    buttonRedeem->SetInteractable(!code.empty()); // whatever a link brings, the server judges it
    return UIScreen::PushRoutine(std::move(info));
}

void PromoCodeUIController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRedeemPromoCodeSuccess, &PromoCodeUIController::HandleOnRedeemSuccess);
}

void PromoCodeUIController::HandleOnInputPromoCodeChanged(const std::string& text) { buttonRedeem->SetInteractable(CheckInputCode(text)); }

void PromoCodeUIController::OnClickRedeem()
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::RedeemPromoCode(promoCodeInputField->GetText()));
}

// ---- What the server says

void PromoCodeRewardResponse::LoadFromDict(const Value& record)
{
    itemID = TFUtils::LoadString(record, "item");
    quantity = TFUtils::LoadInt(record, "quantity", 0);
}

void PromoCodeUIController::HandleOnRedeemSuccess(const List<PromoCodeRewardResponse>& granted)
{
    SCSManager::UpdateSCSData();
    List<Ptr<RewardEntry>> rewards;
    for (const PromoCodeRewardResponse& reward : granted) rewards.Add(New<RewardEntry>(reward.itemID, reward.quantity));
    promoCodeInputField->SetText(""); // it is good only once
    UIManager::Instance()->QueuePush("frontEnd_promo_code_reward", New<ScreenInfo>(ScreenInfo{{"rewards", rewards}}));
}

void PromoCodeUIController::HandleOnInvalidCode(int errorCode)
{
    const std::string key = "!!R26_PROMOCODE_ERROR" + std::to_string(std::abs(errorCode));
    if (ZQXLocalization::Get(key + "_BODY") != key + "_BODY") Tell(key + "_TITLE", key + "_BODY");
    else Tell("!!ERROR", "!!SERVER_RESPONSE_COMMON"); // a reason for which there are no words
}

static void ProcessRedeemPromoCode(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        if (FindOnStack<PromoCodeUIController>()) PromoCodeUIController::HandleOnInvalidCode(ICMultiplayer::CodeOf(type));
        return;
    }
    List<PromoCodeRewardResponse> rewards;
    for (const Value& reward : TFUtils::LoadList(data.Current(), "rewards").List()) {
        rewards.emplace_back();
        rewards.back().LoadFromDict(reward);
    }
    ICMultiplayerEvent::onRedeemPromoCodeSuccess(rewards);
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::REDEEM_PROMO_CODE, ProcessRedeemPromoCode); });
