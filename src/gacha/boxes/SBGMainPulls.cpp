/*
 * Works out what up to three buttons offer, lays them out and starts the pulls. FindOption turns a
 * slot into an option of the event, and count, discount and price build on it, so a button and its
 * pull follow the same rules. PopulateCostUI writes the texts and then goes through
 * HandlerFirstTimeOpenSBG, which leaves one free button or lets PullButtonsUpdateDisplay choose
 * and place them. A click ends in SBGManager or, when the player has too little, in an offer
 * first.
 */
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "items/CurrencyData.h"
#include "store/screen/StorePackOfferPopup.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

// The lists of buttons, counts, costs and icons are indexed up to this number, so the template has
// to fill each with three.
static constexpr int kSlots = 3;
static SBGManager& Boxes() { return *SBGManager::Instance(); }

// ---- What the buttons offer

const SBGPullOption* SBGMainController::FindOption(int slot)
{
    const SBGEventData& event = *SelectedEventData();
    const auto at = [](const List<SBGPullOption>& options, int place) {
        return place >= 0 && place < options.Count() ? &options[size_t(place)] : nullptr;
    };
    switch (event.PullOption) {
    case PullOptionType::LTC_Only: return at(event.LTCPullOptions, slot);
    case PullOptionType::HC_Only: return at(event.HCPullOptions, slot);
    case PullOptionType::Both:
        if (slot == 0) return at(event.LTCPullOptions, 0);
        // Slot 1 takes the first option for hard currency and slot 2 the last: of four options
        // these are 0 and 3. With a single option both slots get the same one, and with none the
        // place is -1 or out of range, for which at() gives null.
        return at(event.HCPullOptions, slot == 1 ? 0 : event.HCPullOptions.Count() - 1);
    }
    return nullptr;
}

// Also false for a PullOption outside the known values, so the price and the icon test IsDefined
// first.
bool SBGMainController::PaysWithLTC(int slot)
{
    const PullOptionType option = SelectedEventData()->PullOption;
    return option == PullOptionType::LTC_Only || (option == PullOptionType::Both && slot == 0);
}

int SBGMainController::GetPullCount(int slot)
{
    const SBGPullOption* option = FindOption(slot);
    const int left = homeScrollerController->TotalRemainingUnlockedRewardCount();
    // With an option of 10 and 4 unlocked rewards left this gives 4. With none left, or without an
    // option, it gives 1, so the result is never 0.
    return left < 1 ? 1 : std::min(left, option ? option->count : 1);
}

int SBGMainController::GetPullDiscountPercent(int slot)
{
    const SBGPullOption* option = FindOption(slot);
    // An option of 10 keeps its discount while 10 can be won; when only 4 are left, it is gone.
    return option && option->count == GetPullCount(slot) ? option->discount : 0;
}

int SBGMainController::GetPullCost(int slot) { return GetPullCost(*Boxes().selectedSBGEvent, slot); }

// The box gives only the price of a single pull; count and discount come from the list and the
// selected event. At 15 each, 10 pulls with 15 percent off make 150 less 22.5, which rounds half
// to even to 22, so the cost is 128.
int SBGMainController::GetPullCost(const SBGEventDetailsDataResponse& box, int slot)
{
    if (!IsDefined(SelectedEventData()->PullOption)) return 1;
    const int total = (PaysWithLTC(slot) ? box.LTCCost : box.HCCost) * GetPullCount(slot);
    const float off = float(total * GetPullDiscountPercent(slot)) / 100;
    return total - ToInt(RoundHalfEven(off));
}

// Returns nothing for an undefined option or an unknown currency, and PopulateCostIcons then
// leaves the picture as it is.
std::string SBGMainController::GetPullOptionIcon(int slot)
{
    if (!IsDefined(SelectedEventData()->PullOption)) return {};
    if (!PaysWithLTC(slot)) return "UI/Currency/UI_Currency_Hard";
    const Ptr<CurrencyData> currency = SelectedEventData()->LTCCurrency();
    return currency ? currency->IconTexture : "";
}

// ---- How they look

void SBGMainController::PopulateCostIcons()
{
    for (int slot = 0; slot < kSlots; slot++)
        if (const std::string icon = GetPullOptionIcon(slot); !icon.empty())
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(icon, pullOptionCurrencyIcons[size_t(slot)]);
}

void SBGMainController::PopulateCostUI() { PopulateCostUI(*Boxes().selectedSBGEvent); }

void SBGMainController::PopulateCostUI(const SBGEventDetailsDataResponse& box)
{
    for (int slot = 0; slot < kSlots; slot++) {
        // Only a first choice, which decides whose texts are written; HandlerFirstTimeOpenSBG at
        // the end settles which buttons stay.
        const bool isOffered = SelectedEventData()->PullOption == PullOptionType::Both || FindOption(slot);
        Switch(purchaseButtons[size_t(slot)], isOffered);
        if (!isOffered) continue;
        Write(pullOptionCounts[size_t(slot)], "x" + Grouped(GetPullCount(slot)));
        Write(pullOptionCosts[size_t(slot)], Grouped(GetPullCost(box, slot)));
    }
    HandlerFirstTimeOpenSBG();
}

void SBGMainController::PlaceButton(int slot, float x)
{
    Transform& place = purchaseButtons[size_t(slot)]->GetTransform();
    const Vector3 before = place.GetLocalPosition();
    // x is in units of the canvas 576 wide, so 95 becomes 126.67. Height and depth stay.
    place.SetLocalPosition({x * kUnit, before.y, before.z});
}

// The first pull is free, and the only one that is offered.
void SBGMainController::HandlerFirstTimeOpenSBG()
{
    const bool isFree = PlayerInfoScript::Player().HaveFirstFreeLTCPull;
    purchaseButtons[0]->SetTag(isFree ? "" : "Costs");
    if (!isFree) return PullButtonsUpdateDisplay();
    PlaceButton(0, 0);
    // Replaces the price that PopulateCostUI has just written, so this has to run after it.
    Write(pullOptionCosts[0], ZQXLocalization::Get("!!R32_SBG_FREE_BUTTON"));
    Switch(purchaseButtons[1], false);
    Switch(purchaseButtons[2], false);
}

void SBGMainController::PullButtonsUpdateDisplay()
{
    static constexpr float kPlaces[kSlots][kSlots] = {{0}, {-95, 95}, {-190, 0, 190}}; // of one, two and three
    const bool isEmpty = homeScrollerController->TotalRemainingRewardCount() < 1;
    const bool isBoth = SelectedEventData()->PullOption == PullOptionType::Both;
    // A button that would draw as many as its left neighbour is of no use. Options of 1, 10 and 50
    // with 10 unlocked rewards left give 1, 10 and 10, so the third is hidden and the other two go
    // to -95 and 95. With Both the second button stays even at an equal count, because it is paid
    // in another currency.
    const auto differs = [this](int slot) { return FindOption(slot) && GetPullCount(slot) != GetPullCount(slot - 1); };
    const bool isShown[kSlots] = {!isEmpty, !isEmpty && (isBoth || differs(1)), !isEmpty && differs(2)};
    const auto count = std::ranges::count(isShown, true);
    for (int slot = 0, place = 0; slot < kSlots; slot++) {
        Switch(purchaseButtons[size_t(slot)], isShown[slot]);
        // place counts only the buttons shown, so they close up without gaps. Here count is at
        // least 1, which keeps the row index valid.
        if (isShown[slot]) PlaceButton(slot, kPlaces[count - 1][place++]);
    }
}

void SBGMainController::EffectButton1(bool shown) { Switch(glowCard1, shown); }

// ---- A pull

void SBGMainController::OnClickGachaPull(int slot)
{
    // The free pull comes before any look at price or balance.
    if (slot == 0 && PlayerInfoScript::Player().HaveFirstFreeLTCPull) return Boxes().PullFree();

    const SBGEventData& event = *SelectedEventData();
    const bool withLTC = PaysWithLTC(slot);
    const int price = GetPullCost(slot);
    const int64_t owned = withLTC ? PlayerInfoScript::Resources().GetCurrencyAmount(event.LTCCurrencyID)
                                  : PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    if (owned >= price)
        return Boxes().Pull(withLTC ? SBGCurrencyUsed::LimitedTimeCurrency : SBGCurrencyUsed::HardCurrency, GetPullCount(slot));

    if (!withLTC) {
        // Goes through the whole click again, so price, count and balance are worked out anew
        // after the purchase.
        const Callback<> again = Bind(this, [slot](SBGMainController& self) { self.OnClickGachaPull(slot); });
        return StorePackOfferPopup::ShowCashPackOffer(price - owned, again, nullptr);
    }
    // The server makes up for what is missing with hard currency.
    const Callback<> pull =
        Bind(this, [slot](SBGMainController& self) { Boxes().Pull(SBGCurrencyUsed::LimitedTimeCurrency, self.GetPullCount(slot)); });
    const Ptr<CurrencyData> currency = event.LTCCurrency();
    // With a price of 100, 70 owned and an alternate cost of 5, the missing 30 come to 150 in hard
    // currency. An unknown currency gives 0.
    const int64_t rest = (price - owned) * (currency ? currency->AlternateCurrencyCost : 0);
    UIManager::Instance()->QueuePush(
        "frontEnd_SocialBoxGacha_Upsell_Popup", New<ScreenInfo>(ScreenInfo{{"LTC_ID", event.LTCCurrencyID}, {"LTC_COST", price},
                                                    {"HC_COST", rest}, {"HC_ACTION", pull}, {"HC_ALLOW", event.AllowHCSupplement}}));
}

void SBGMainController::HandleOnSBGPullBoxSuccess(const Value& result)
{
    // One pull room is enough: a further result does not push a second one.
    if (UIManager::Instance()->GetScreen<SBGPullRoomController>()) return;
    // Set before the push, because OnLostFocus reads it to leave the particle camera on.
    Boxes().isInPullRoom = true;
    UIManager::Instance()->QueuePush("frontEnd_sbg_pull_room", New<ScreenInfo>(ScreenInfo{{"pullBoxSuccessDataResponses", result}}));
}
