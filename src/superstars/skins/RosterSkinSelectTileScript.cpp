#include "superstars/skins/RosterSkinSelectTileScript.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/LootLink.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StorePackOfferPopup.h"
#include "store/StoreRequests.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "superstars/skins/SkinModalController.h"
#include "superstars/skins/SkinUpsellController.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSkinSelectTileScript)
{
    FIELDS(skinImage, skinItemScaleRoot, selectedGlow, unavailableButton, lootButton, unlockButton, unlockCurrencyIcon, unlockCost)
    FIELDS(selectedLockedScaleFactor, unselectedLockedScaleFactor)
    OPTIONAL_FIELDS(skinName, lockIcon, stackIcon, shimmerTween, onClickTween, enoughSkinCurrencyColor, notEnoughSkinCurrencyColor,
        selectedScaleFactor, unselectedScaleFactor, minDelay, maxDelay)
    BUTTONS(OnClick, OnClickUnavailable, OnClickLoot, OnClickUnlock)
}

static bool IsSkinShard(const CurrencyData& currency) { return currency.CurrencyCategory == CurrencyCategoryEnum::SkinShardToken; }

// ---- Filling

void RosterSkinSelectTileScript::Populate(
    const Ptr<WrestlerItem>& wrestler, const Ptr<SkinVisualData>& skinVisual, Action onClickCallback, Action onPurchasedCallback)
{
    isPopulating = true;
    Reset();
    this->wrestler = wrestler;
    this->skinVisual = skinVisual;
    onSelectedCallback = std::move(onClickCallback);
    this->onPurchasedCallback = std::move(onPurchasedCallback);
    skinImageLoadId = ZQXResourceManager::LoadOnDemandLooseTextureToImage(skinVisual->SkinIcon(), skinImage);
    Write(skinName, Name());

    SkinStackType stackType = IsSkinVisualDefault() ? SkinStackType::None : SkinStackType::Locked;
    if (!IsSkinVisualDefault()) skin = SkinDataManager::Instance().Find(*skinVisual);
    if (skin) {
        getInLootEvent = FindSkinInLoot(skin->ID);
        getInStoreOffer = FindSkinInOffer(skin->ID);
        NewSkinsStackManager::SubscribeToChanged(skin->ID, Bind(this, &RosterSkinSelectTileScript::OnNewSkinStackChanged));
        stackType = NewSkinsStackManager::GetStackType(skin->ID);
    }
    OnNewSkinStackChanged(stackType);
    isPopulating = false;
}

void RosterSkinSelectTileScript::Reset()
{
    if (skinImageLoadId) {
        ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(skinImageLoadId, 0));
        ZQXResourceManager::RemoveOdlLoadingIcon(skinImage);
    }
    if (skin) NewSkinsStackManager::UnsubscribeFromChanged(skin->ID, Bind(this, &RosterSkinSelectTileScript::OnNewSkinStackChanged));
    for (RoutineHandle* running : {&m_spawning, &m_shimmering, &m_announcing}) std::exchange(*running, nullptr).Stop();
    skin = nullptr;
    onSelectedCallback = onPurchasedCallback = nullptr;
    getInLootEvent = nullptr;
    getInStoreOffer = nullptr;
}

// The usual look is called like its superstar.
std::string RosterSkinSelectTileScript::Name() const
{
    return IsSkinVisualDefault() ? ZQXLocalization::Get("!!SKIN_USUAL") : skinVisual->SkinName();
}

bool RosterSkinSelectTileScript::IsSkinVisualDefault() const
{
    const Ptr<SSGroupData> group = wrestler->Form->SSGroup();
    return group && group->DefaultSkinVisualID() == skinVisual->ID;
}

Ptr<GachaEventData> RosterSkinSelectTileScript::FindSkinInLoot(std::string_view skinID)
{
    for (const Ptr<GachaEventStatus>& status : GachaEventDataManager::Instance().GetCurrentEvents())
        if (status->Event && status->Event->ContainsSkin(skinID)) return status->Event;
    return nullptr;
}

static std::string ProductOf(const OffersData& offer)
{
    const Ptr<StoreData> pack = StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID, true);
    return pack ? pack->ProductID_Google : std::string();
}
Ptr<OffersData> RosterSkinSelectTileScript::FindSkinInOffer(std::string_view skinID)
{
    const auto holds = [&](const Ptr<RewardEntry>& bonus) {
        return bonus->ItemRewarded && bonus->ItemRewarded->Skin && bonus->ItemRewarded->Skin->ID == skinID;
    };
    for (const Ptr<OffersData>& offer : OffersDataManager::Instance().GetDatabase())
        if (offer->IsActive() && offer->bonuses.Any(holds) && !ProductOf(*offer).empty()) return offer;
    return nullptr;
}

// ---- How it can be got

void RosterSkinSelectTileScript::OnNewSkinStackChanged(SkinStackType stackType)
{
    Switch(lockIcon, stackType == SkinStackType::Locked);
    Switch(stackIcon, stackType == SkinStackType::New);
    if (stackType == SkinStackType::New) {
        m_announcing.Stop();
        m_announcing = StartRoutine(TryReupdateUIForNewSkin());
    }
    UpdateSkinSelectState(stackType);
}

// A look that arrives while the player is here is unveiled, too.
Routine RosterSkinSelectTileScript::TryReupdateUIForNewSkin()
{
    if (isPopulating || !onPurchasedCallback) co_return;
    co_await Seconds(1);
    onPurchasedCallback(this);
}

void RosterSkinSelectTileScript::UpdateSkinSelectState(SkinStackType stackType)
{
    const bool isDefault = IsSkinVisualDefault();
    if (!isDefault && !skin) SetButtonState(ButtonState::Unavailable);
    else if (isDefault || (stackType != SkinStackType::Locked && wrestler->IsAcquiredSkin(*skin))) SetButtonState(ButtonState::Acquired);
    else if (skin->Currency() || getInStoreOffer) SetButtonState(ButtonState::Purchasable);
    else SetButtonState(getInLootEvent ? ButtonState::GetInLoot : ButtonState::Unavailable);
}

void RosterSkinSelectTileScript::SetButtonState(ButtonState state)
{
    _buttonState = state;
    Switch(lootButton, state == ButtonState::GetInLoot);
    Switch(unavailableButton, state == ButtonState::Unavailable);
    Switch(unlockButton, state == ButtonState::Purchasable);
    if (state == ButtonState::Purchasable) {
        const Ptr<CurrencyData> currency = skin->Currency(); // an offer of the store counts for looks without one
        Switch(unlockCurrencyIcon, bool(currency));
        if (!currency) ShowOfferPrice();
        else {
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, unlockCurrencyIcon);
            Write(unlockCost, Format("{0}", Grouped(skin->Cost())));
            UpdateUnlockCostInSkinCurrency();
        }
    }
    UpdateButtonScale();
}

void RosterSkinSelectTileScript::ShowOfferPrice()
{
    Write(unlockCost, "");
    const auto write = [offer = getInStoreOffer](RosterSkinSelectTileScript& self, const Ptr<ZQXIAPProduct>& product) {
        if (self.getInStoreOffer == offer && product) Write(self.unlockCost, product->priceFormatted); // it may show another look by now
    };
    LKIAPManager::Instance()->GetProductInfoWithCallback(ProductOf(*getInStoreOffer), Bind(this, write));
}

// What the player has of it, and what it takes.
void RosterSkinSelectTileScript::UpdateUnlockCostInSkinCurrency()
{
    const Ptr<CurrencyData> currency = skin ? skin->Currency() : nullptr;
    if (!currency || !IsSkinShard(*currency)) return;
    const int64_t owned = PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID);
    const Color& color = owned >= skin->Cost() ? enoughSkinCurrencyColor : notEnoughSkinCurrencyColor;
    Write(unlockCost, Format("<color=#{0}>{1}</color>/{2}", EngineExtensions::ToHexString(color), Grouped(owned), Grouped(skin->Cost())));
}

// ---- Being chosen

void RosterSkinSelectTileScript::SetSelected(bool selected)
{
    _isSelected = selected;
    Switch(selectedGlow, selected);
    UpdateButtonScale();
}

void RosterSkinSelectTileScript::UpdateButtonScale()
{
    const bool isOwned = _buttonState == ButtonState::Acquired;
    const float scale = isOwned ? (_isSelected ? selectedScaleFactor : unselectedScaleFactor)
                                : (_isSelected ? selectedLockedScaleFactor : unselectedLockedScaleFactor);
    skinItemScaleRoot->GetTransform().SetLocalScale({scale, scale, 1});
}

void RosterSkinSelectTileScript::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= 1 || !skinVisual) return;
    timeCounter = 0;
    if (_buttonState == ButtonState::Purchasable) UpdateUnlockCostInSkinCurrency();
    if (_isSelected == bool(m_shimmering)) return;
    if (_isSelected) m_shimmering = StartRoutine(Shimmer());
    else std::exchange(m_shimmering, nullptr).Stop();
}

Routine RosterSkinSelectTileScript::Shimmer()
{
    while (true) {
        co_await Seconds(Random::Between(minDelay, maxDelay));
        PlayTween(shimmerTween);
        co_await Seconds(0.333);
    }
}

// ---- Trying it on

void RosterSkinSelectTileScript::OnClick()
{
    const bool isWorn = wrestler->EquipedSkinVisual && wrestler->EquipedSkinVisual->ID == skinVisual->ID;
    if (isWorn || m_spawning) return;
    if (wrestler->IsSkinLocked) return Tell("!!SKINS_SUPERSTAR_LOCKED_TITLE", "!!SKINS_SUPERSTAR_LOCKED_BODY");
    PlayTween(onClickTween);
    PlayTween(shimmerTween);
    PutOn();
    onSelectedCallback(this);
}

void RosterSkinSelectTileScript::PutOn()
{
    wrestler->EquipSkin(skinVisual->ID);
    ShowModel();
}

void RosterSkinSelectTileScript::ShowModel()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>();
    if (hub && ZQXLODManager::IsLowEndDevice() && stage && stage->enable_low_res_sprites) hub->SpawnWrestler2dSprite(wrestler);
    else if (stage) m_spawning = StartRoutine(SpawnModel());
}
Routine RosterSkinSelectTileScript::SpawnModel()
{
    const InputLock::Hold lock;
    co_await StartRoutine(FrontEndWrestlerController::Instance()->SpawnWrestlerModel(wrestler, 0));
}

// ---- Getting it

void RosterSkinSelectTileScript::ShowModal(ScreenInfo info)
{
    info.Add(SkinModalController::KEY_WRESTLER, wrestler);
    info.Add(SkinModalController::KEY_SKIN_VISUAL, skinVisual);
    info.Add(SkinModalController::KEY_SKIN_SELECT_TILE, Ref<RosterSkinSelectTileScript>(this));
    UIManager::Instance()->QueuePush("frontEnd_skin_modal", New<ScreenInfo>(std::move(info)));
}

void RosterSkinSelectTileScript::OnClickUnavailable()
{
    ShowModal({{SkinModalController::KEY_MODE, SkinModalController::Mode::Unavailable},
        {SkinModalController::KEY_SKIN_DESC, std::string("!!SKINS_UNAVAILABLE")}});
}

void RosterSkinSelectTileScript::OnClickLoot()
{
    if (!getInLootEvent) return;
    ShowModal({{SkinModalController::KEY_MODE, SkinModalController::Mode::Loot},
        {SkinModalController::KEY_SKIN_DESC,
            ZQXLocalization::FillTag("!!SKINS_LOOT_REDIRECT", "<gacha>", ZQXLocalization::Get(getInLootEvent->Name))}});
}
void RosterSkinSelectTileScript::OnClickLootConfirmed()
{
    if (getInLootEvent) OpenLoot(getInLootEvent->ID);
}

void RosterSkinSelectTileScript::OnClickUnlock()
{
    const Ptr<CurrencyData> currency = skin ? skin->Currency() : nullptr;
    if (!currency) {
        if (getInStoreOffer) StoreMain::SidebarOpenOfferModal(getInStoreOffer->ID);
        return;
    }
    const int64_t missing = skin->Cost() - PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID);
    if (missing <= 0)
        return ShowModal({{SkinModalController::KEY_MODE, SkinModalController::Mode::Purchase},
            {SkinModalController::KEY_SKIN_CURRENCY_ICON, currency->IconTexture},
            {SkinModalController::KEY_SKIN_COST, unlockCost->GetText()}});
    if (IsSkinShard(*currency)) SkinUpsellController::ShowUpsell(skin->Cost(), currency->ID == "SkinShardPremium");
    else if (currency->ID == "HardCurrency")
        StorePackOfferPopup::ShowCashPackOffer(missing, Bind(this, &RosterSkinSelectTileScript::OnClickUnlockConfirmed), nullptr);
    else if (currency->ID == "SoftCurrency")
        SimplePopupController::Instance()->ShowNotEnoughSoftCurrency(
            ZQXLocalization::Get("!!NEED_MONEY_DESCRIPTION"), skin->Cost(), true, ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
}

void RosterSkinSelectTileScript::OnClickUnlockConfirmed()
{
    const Ptr<CurrencyData> currency = skin ? skin->Currency() : nullptr;
    if (!currency || _buttonState != ButtonState::Purchasable) return;
    const auto answered = [](RosterSkinSelectTileScript& self, bool success, const Value&) {
        if (success) self.onPurchasedCallback(&self);
    };
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::PurchaseItem(currency->ID, Format("{0}", skin->Cost()), std::string(skin->ID), Bind(this, answered)));
}
