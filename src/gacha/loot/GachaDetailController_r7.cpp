/*
 * Runs the page of one loot event from push to pop: its countdown, league, pull buttons, upsell
 * button and the pulls themselves. A push takes the event from its ScreenInfo and populates
 * everything; later returns go through Refresh, which leaves the showcase as it is, and
 * RefreshPresentation, which undoes fades and locks. The pack methods fill the working copies in
 * m_packs, and a tap hands one of them to GachaPulls. Until that pull is settled,
 * mCurrentButtonSet holds the pack and blocks further taps.
 */
#include "gacha/loot/GachaDetailController_r7.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/GachaManager.h"
#include "gacha/loot/GachaPulls.h"
#include "gacha/loot/GachaStarRangeController.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/stage/SSPreviewController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaDetailController_r7)
{
    TEMPLATE("Prefabs/frontEnd_gacha_details");
    FIELD(GachaCurrencyButtons).Size(3);
    FIELDS(CountdownTimer, CountdownTimerText, LeagueText, StarRange)
    FIELDS(CollapseBonusBox, ExpandBonusBox, lstCollapsePrizeTileLayout, ExpandPrizeTileSpawnPoint, BonusConditionText)
    FIELDS(contextualUpsellButton, upsellCurrencyIcon, upsellText, bgFade)
    FIELDS(SSPreviewController, SSPreviewRootNode, SSPreviewWaitTime, Illustration, IllustrationImage)
    FIELDS(BeltPreviewRootNode, BeltPreviewWaitTime, StrapImage, StrapName, StrapDescription)
    FIELDS(bestPrizes, bestPrizesRow, bestPrizeTemplate)
    OPTIONAL_FIELDS(
        availableCurrency, upsellCurrencyDoubleIcons, mCSSRBEController, SSPreviewTitle, SSDetailButton, SSHideTween, SSShowTween)
    OPTIONAL_FIELDS(Quadrants, prefabQuadrant_1_4, prefabQuadrant_2_4, BeltHideTween, BeltShowTween)
    BUTTONS(OnCurrencyGachaGetClicked, OnClickInfoButton, OpenUpsell, ForceExpandBonusLayout, ForceCollapseBonusLayout)
    BUTTONS(OnTapFeaturedSS, OnClickOpenMovesPreview)
}

// The title depends on the event, so the screen facts take a function that asks the page when
// needed. Without a page the title is empty.
static std::string GetLastSelectedGacha()
{
    const Ref<GachaDetailController_r7> page = FindScreen<GachaDetailController_r7>();
    return page ? page->EventName() : "";
}
static const ScreenFacts s_facts("frontEnd_gacha_details", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetLastSelectedGacha});

static LKResourceData& Purse() { return PlayerInfoScript::Resources(); }

// ---- Coming and going

void GachaDetailController_r7::Setup()
{
    // The copies take the changing prices and counts, while the template's list stays as it was.
    // Being shared pointers, they can also be compared by identity, as PopulatePack does with the
    // first one.
    for (const ButtonSet& pack : GachaCurrencyButtons) m_packs.Add(New<ButtonSet>(pack));
}

std::string GachaDetailController_r7::EventName() const
{
    return mGachaEventStatus && mGachaEventStatus->Event ? mGachaEventStatus->Event->Name : "";
}

void GachaDetailController_r7::TakeInfo(const ScreenInfo& info)
{
    // The order matters: a new event drops the old details, then details in the same info take
    // their place, and only if there are none is the manager asked by event ID. Info with neither
    // key keeps the present event.
    if (info.KeyExists("eventStatus")) {
        mGachaEventStatus = info.Get<Ptr<GachaEventStatus>>("eventStatus");
        mGachaDetailInfo = nullptr; // of the event before
    }
    if (info.KeyExists("eventInfo")) mGachaDetailInfo = info.Get<Ptr<GachaDetailInfo>>("eventInfo");
    if (!mGachaDetailInfo && mGachaEventStatus && mGachaEventStatus->Event)
        mGachaDetailInfo = GachaManager::Exist(mGachaEventStatus->Event->ID);
}

Routine GachaDetailController_r7::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) TakeInfo(*info);
    co_await Seconds(0.2);
    Populate();
    // PopulateCountdown reads the event without a check, so the timer starts only when there is
    // one.
    if (mGachaEventStatus && mGachaEventStatus->Event) EverySecond(this, &GachaDetailController_r7::PopulateCountdown);
    if (const Ref<MainMenuController>& home = MainMenuController::Instance()) home->SetSSPreviewLightObject(false);
    co_await UIScreen::PushRoutine(info);
}

void GachaDetailController_r7::Populate()
{
    // This check, and the same one in Refresh, stand in for checks in the methods called below,
    // which read the event directly.
    if (!mGachaEventStatus || !mGachaEventStatus->Event) return;
    m_shown = 0;
    FindFeatured();
    BuildShowcase();
    PopulateCountdown();
    PopulateGachaPackButtons();
    PopulateBonusItems();
    PopulateStarRange();
}

void GachaDetailController_r7::Refresh()
{
    // FindFeatured and BuildShowcase are left out, so a refresh does not throw the player back to
    // the first superstar.
    if (!mGachaEventStatus || !mGachaEventStatus->Event) return;
    PopulateBonusItems();
    PopulateGachaPackButtons();
    PopulateStarRange();
    PopulateCountdown();
}

void GachaDetailController_r7::OnFocus()
{
    UIScreen::OnFocus();
    if (NeedRefresh) Refresh();
    RefreshPresentation();
}

void GachaDetailController_r7::OnEnabled()
{
    Follow(this, GachaManager::onDetails, &GachaDetailController_r7::Refresh); // a new day's ticket
    // Before Setup there are no packs to fill yet, and the push populates the page anyway.
    if (!HasBeenSetup) return;
    if (NeedRefresh) Refresh();
    RefreshPresentation();
}

void GachaDetailController_r7::RefreshPresentation()
{
    RestartShowcase();
    // The flag is cleared as it is read, so the sorting order is put back once after a fade.
    // Without a fade the canvas is left alone.
    if (const Ref<Canvas> canvas = std::exchange(m_fades, false) ? rootCanvas() : nullptr) canvas->SetSortingOrder(m_sortingOrder);
    if (const Ref<CanvasGroup> shade = bgFade->GetComponent<CanvasGroup>()) {
        shade->SetAlpha(0);
        shade->SetCatchesTouches(false);
    }
    ReleaseCurrencyLock();
}

void GachaDetailController_r7::OnLostFocus()
{
    InterruptShowcase();
    UIScreen::OnLostFocus();
}

void GachaDetailController_r7::OnDisabled() { InterruptShowcase(); }

Routine GachaDetailController_r7::PopRoutine()
{
    // This is no coroutine itself: the clean-up happens on the call, before the returned base
    // routine runs. Stopping the routines first keeps a pending box switch or upsell wait from
    // working on a page that is leaving.
    StopRoutines();
    if (const Ref<MainMenuController>& home = MainMenuController::Instance()) home->SetSSPreviewLightObject(true);
    ReleaseCurrencyLock();
    return UIScreen::PopRoutine();
}

void GachaDetailController_r7::OnDestroyed()
{
    // Repeated here for a page destroyed without a pop. It merely clears a flag, so a second call
    // does no harm.
    ReleaseCurrencyLock();
    for (ChangingPicture* picture : {&m_upsellPicture, &m_strap}) picture->Stop();
}

void GachaDetailController_r7::ReleaseCurrencyLock()
{
    if (const Ref<TopMenuController>& top = TopMenuController::Instance()) top->isLockCurrency = false;
}

void GachaDetailController_r7::Back()
{
    CR_FadeToMovePreview.Stop();
    // Whoever came for one superstar sees at once what the pull has done for him.
    if (isOpened && FindOnStack<RosterSuperstarHubController>()) UIManager::Instance()->QueuePopToScreen<RosterSuperstarHubController>();
    else UIScreen::Back();
}

// ---- Above the packs

void GachaDetailController_r7::PopulateCountdown()
{
    const bool isShown = mGachaEventStatus->LimitedTimeGacha && !mGachaEventStatus->Event->HideTimer;
    Switch(CountdownTimer, isShown);
    if (!isShown) return;
    // An event that has just run out shows zero, not a negative time.
    const int left = std::max(GachaEventDataManager::GetEventGachaTimeLeft(mGachaEventStatus), 0);
    Write(CountdownTimerText, PlayerInfoScript::BuildSeasonDaysString(left));
}

void GachaDetailController_r7::PopulateStarRange()
{
    StarRange->Populate(mGachaEventStatus);
    // Populate has to come first, as isStarActive is read from the star range right after it.
    // League text and stars exclude each other.
    Switch(LeagueText, !StarRange->isStarActive);
    if (!StarRange->isStarActive && GachaEventDataManager::IsOfPlayersLeague(*mGachaEventStatus->Event))
        Write(LeagueText, ZQXLocalization::Fill("!!R42_LEAGUE_LOOT", PlayerInfoScript::League().CurrentLeagueLevel()));
}

// ---- Packs

using Type = GachaDetailController_r7::PullOptionTypeUI;

// The first match wins. A guaranteed event counts as such even if its currency has an alternate,
// so PopulatePack then prices it in the event's own currency.
Type GachaDetailController_r7::GetPullOptionTypeUI() const
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    if (event.isGuaranteedGachaEvent()) return Type::Guaranteed;
    if (event.Currency && event.Currency->AlternateCurrency()) return Type::HasAlternate;
    return event.isMultiPull() ? Type::HasNotAlternate_HasMulti : Type::HasNotAlternate_HasNotMulti;
}

void GachaDetailController_r7::PopulateGachaPackButtons()
{
    const Type type = GetPullOptionTypeUI();
    for (const Ptr<ButtonSet>& pack : m_packs) {
        // Single pulls need just one button: all packs are hidden here, and the first is brought
        // back below with as many pulls as the player can pay for.
        if (type == Type::HasNotAlternate_HasNotMulti) Switch(pack->ButtonParent, false);
        else PopulatePack(pack, type);
    }
    if (type == Type::HasNotAlternate_HasNotMulti && !m_packs.empty()) PopulateGachaTokenButtons(m_packs[0]);
    PopulateContextualUpsellButton();
}

void GachaDetailController_r7::PopulatePack(const Ptr<ButtonSet>& pack, PullOptionTypeUI type)
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    const struct {
        int pulls;
        float discount;
    } options[] = {{event.GachaPullOption1, event.GachaPullOption1_Discount}, {event.GachaPullOption2, event.GachaPullOption2_Discount},
        {event.GachaPullOption3, event.GachaPullOption3_Discount}};
    // Pull options count from 1, the table from 0. A pack with an option outside 1 to 3 stands for
    // one pull without discount, while a listed option of 0 pulls hides its pack.
    const int place = pack->GachaPullOption - 1;
    const auto [pulls, discount] = place >= 0 && place < 3 ? options[place] : decltype(options[0]){1, 0};
    PopulateDiscount(*pack, discount);
    if (pulls == 0) return Switch(pack->ButtonParent, false);

    pack->GachaPackCount = pulls;
    const Ptr<CurrencyData> alternate = type == Type::HasAlternate ? event.Currency->AlternateCurrency() : nullptr;
    pack->UseToken = !alternate;
    pack->Currency = alternate ? alternate : event.Currency;
    // The price is pulls times cost, times the rate when the alternate currency pays. For example,
    // 10 pulls at cost 1 and rate 200 make 2000; a discount of 0.25 takes off 500 and leaves 1500.
    const int total = ToInt(double(pulls) * event.Cost * (alternate ? event.Currency->AlternateCurrencyCost : 1));
    pack->Cost = total - ToInt(discount * float(total));
    PopulateGuarantee(*pack);
    ShowPack(*pack, true);
    // The first pack already shows its alternate price here. It changes to the event's own
    // currency only if the player can pay at least one pull with it; if not, the alternate price
    // stands.
    if (type == Type::HasAlternate && pack == m_packs[0]) PopulateGachaTokenButtons(pack);
}

void GachaDetailController_r7::PopulateDiscount(ButtonSet& pack, float discount) const
{
    // Packs are filled again on each refresh, so the old text goes first. A pack without a label
    // for the discount keeps this empty, though its price is still reduced. A discount of 0.25
    // reads as 25.
    pack.DiscountValue.clear();
    if (!pack.PercentOffParent) return;
    Switch(pack.PercentOffParent, discount > 0);
    if (discount <= 0) return;
    pack.DiscountValue = ZQXLocalization::FillTag("!!LIVE_DISCOUNT", "<Percent>", std::to_string(ToInt(discount * 100)));
    Write(pack.PercentOffLabel, pack.DiscountValue);
}

void GachaDetailController_r7::PopulateGuarantee(ButtonSet& pack) const
{
    // The event counts its options from 0, hence the minus one. What WriteGuarantee returns
    // decides whether the guarantee is visible.
    pack.GuaranteedItemAmount = mGachaEventStatus->Event->GetGuaranteedRewards_R54(pack.GachaPullOption - 1);
    pack.isGuaranteed = !pack.GuaranteedItemAmount.empty();
    Switch(pack.Guaranteed, GachaPulls::WriteGuarantee(pack.GuaranteedItemAmount, pack.GuaranteedValue, pack.GuaranteedRarity));
}

// As many pulls as the player can pay with the event's own currency.
void GachaDetailController_r7::PopulateGachaTokenButtons(const Ptr<ButtonSet>& pack)
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    const int64_t owned = event.Currency ? Purse().GetCurrencyAmount(event.Currency->ID) : 0;
    // An event without a currency counts as nothing owned. With no pull affordable, an alternate
    // currency keeps the price PopulatePack has set; without one, the price of a single pull is
    // shown on a dead button.
    const int pulls = event.PullsFor(owned);
    if (pulls > 0) return SetGachaTokenButtonParameter(*pack, pulls);
    pack->UseToken = false;
    if (event.Currency && event.Currency->AlternateCurrency()) return;
    SetGachaTokenButtonParameter(*pack, 1);
    // The call above has shown the pack as pressable, so it is shown once more to switch the
    // button off.
    ShowPack(*pack, false);
}

void GachaDetailController_r7::SetGachaTokenButtonParameter(ButtonSet& pack, int pulls)
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    pack.Currency = event.Currency;
    // If 3 pulls are affordable at cost 2, the button reads 6 and x3. No discount enters here.
    pack.Cost = pulls * event.Cost;
    pack.GachaPackCount = pulls;
    pack.UseToken = true;
    ShowPack(pack, true);
}

void GachaDetailController_r7::ShowPack(ButtonSet& pack, bool canPress)
{
    Switch(pack.ButtonParent, true);
    Write(pack.CostLabel, ZQXLocalization::GetFormattedNumber(pack.Cost));
    Write(pack.CountLabel, "x" + Grouped(pack.GachaPackCount));
    Switch(pack.CurrencyIcon, true);
    if (pack.Currency) pack.Currency->LoadTextureToImage(pack.CurrencyIcon);
    // Even an affordable pack cannot be pressed once the event is no longer active. The search
    // includes inactive objects, so a hidden button is set as well.
    if (const Ref<Button> button = pack.ButtonParent->GetComponentBelow<Button>(Inactive::Include))
        button->SetInteractable(canPress && GachaEventDataManager::IsEventActive(mGachaEventStatus->Event));
}

void GachaDetailController_r7::PopulateContextualUpsellButton()
{
    const GachaEventData& event = *mGachaEventStatus->Event;
    if (!event.Currency) return;
    const OffersManager::Upsell offered = OffersManager::GetAvailableUpsellOffer(event.Currency, true);
    Switch(contextualUpsellButton, true);

    const Ptr<CurrencyData> alternate = event.Currency->AlternateCurrency();
    // The balance shown is in hard currency if that is the alternate; any other alternate is
    // passed over in favour of the event's own currency.
    const Ptr<CurrencyData> shown = alternate && alternate->ID == "HardCurrency" ? alternate : event.Currency;
    Write(availableCurrency, ZQXLocalization::GetFormattedNumber(Purse().GetCurrencyAmount(shown->ID)));
    m_upsellPicture.Show(upsellCurrencyIcon, shown->IconTexture);
    // Two icons replace the single one when both currencies have an offer and the event is not a
    // guaranteed one. The first icon is the event's currency, the rest the alternate. If neither
    // is on offer, the text is blank but the button stays.
    const bool areBothSold = alternate && offered.main && offered.alternative && !event.isGuaranteedGachaEvent();
    Switch(upsellCurrencyIcon, !areBothSold);
    for (int i = 0; i < upsellCurrencyDoubleIcons.Count(); ++i) {
        const Ref<Image>& icon = upsellCurrencyDoubleIcons[size_t(i)];
        Switch(icon, areBothSold);
        if (areBothSold) (i == 0 ? event.Currency : alternate)->LoadTextureToImage(icon);
    }
    Write(upsellText, offered.main || offered.alternative ? ZQXLocalization::Get("!!R54_BUY_MORE") : "");
}

// ---- Pulls

void GachaDetailController_r7::OnCurrencyGachaGetClicked(int index)
{
    // A pull under way swallows further taps, so a double tap cannot start two. The range check
    // here is what OnGachaGetClicked relies on for its index.
    if (!mCurrentButtonSet && mGachaEventStatus && index >= 0 && index < m_packs.Count()) OnGachaGetClicked(index);
}

void GachaDetailController_r7::OnGachaGetClicked(int index)
{
    using GachaPulls::Start;
    // Set before the pull starts, because OnOpenGacha takes the pack from here. The second
    // callback repeats the tap by its index; the third refreshes the page after an upsell.
    mCurrentButtonSet = m_packs[size_t(index)];
    const Start start = GachaPulls::Pull(mGachaEventStatus, mCurrentButtonSet, Bind(this, &GachaDetailController_r7::OnOpenGacha),
        Bind(this, [index](GachaDetailController_r7& self) { self.OnCurrencyGachaGetClicked(index); }),
        Bind(this, [](GachaDetailController_r7& self) { self.CR_ContinueAfterUpsell = self.StartRoutine(self.ContinueAfterUpsell()); }));
    // Asked means a reply is still to come, so the pack stays reserved. Any other start frees it
    // at once, or the page would ignore all later taps.
    if (start == Start::Asked) return;
    mCurrentButtonSet = nullptr;
    if (start == Start::Opened) Refresh();
    // The player is on his way to another screen, so the refresh waits for the next focus.
    if (start == Start::Subscription) NeedRefresh = true;
}

void GachaDetailController_r7::OnOpenGacha(bool, const Value&)
{
    // Emptying the field first allows the next pull, while the local pointer keeps the pack for
    // its rewards. Both arguments are ignored: TakeRewards decides whether it worked. If not, the
    // currency lock ends here; otherwise it lasts until RefreshPresentation.
    const Ptr<ButtonSet> pack = std::exchange(mCurrentButtonSet, nullptr);
    if (!GachaPulls::TakeRewards(pack)) return ReleaseCurrencyLock();
    NeedRefresh = isOpened = true;
    GachaPulls::OpenRewards(pack);
}

Routine GachaDetailController_r7::ContinueAfterUpsell()
{
    // Refresh is called outright after the wait, so what was bought shows up whether or not
    // NeedRefresh is set.
    co_await GachaPulls::WaitUntilBack(this);
    Refresh();
    RefreshPresentation();
}

void GachaDetailController_r7::OpenUpsell()
{
    if (!mGachaEventStatus || !mGachaEventStatus->Event->Currency) return;
    const Ptr<CurrencyData> alternate = mGachaEventStatus->Event->Currency->AlternateCurrency();
    // The same choice as in PopulateContextualUpsellButton, so the offer matches the balance on
    // the button. Change both together.
    GachaPulls::OfferMore(alternate && alternate->ID == "HardCurrency" ? alternate : mGachaEventStatus->Event->Currency,
        Bind(this, [](GachaDetailController_r7& self) { self.CR_ContinueAfterUpsell = self.StartRoutine(self.ContinueAfterUpsell()); }));
}

void GachaDetailController_r7::OnClickInfoButton()
{
    // Looking at the table changes nothing on this page, so coming back only restores the
    // presentation.
    NeedRefresh = false;
    UIManager::Instance()->QueuePush("frontEnd_gacha_table", New<ScreenInfo>(ScreenInfo{{"gachaEvent", mGachaEventStatus}}));
}
