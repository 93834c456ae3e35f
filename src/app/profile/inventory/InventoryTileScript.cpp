#include "app/profile/inventory/InventoryTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/CountedName.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Format.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "items/CurrencyManager.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ShardConvertTabController.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InventoryTileScript)
{
    TEMPLATE("Prefabs/Inventory/Tile");
    FIELDS(ItemImage, ItemAmount, ItemAmountRed, tpRoot, FuseGO, RarityStars, HighlightRoot)
    FIELDS(StackObjectBlack, StackObjectRed, label, PulseTween)
    FIELDS(HealthPack_Timer, HealthPackTimerObject, shardFrameGO, shardConvertButton)
    OPTIONAL_FIELDS(ItemName, TPBonusAmount, revealGlow, RevealTPBonusTween, EnbiggenTween, DebiggenTween, FadeOutTween, clickSound,
        posterFrameTier, matSource)
    BUTTONS(OnClickItem, OnClickConverShard)
}

static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

// ---- What it shows

static std::string NameOf(const InventoryTileScript::Item& item, int64_t amount)
{
    if (const auto* currency = std::get_if<Ptr<CurrencyData>>(&item)) return CountedName((*currency)->CurrencyNameUnlocalized(), amount);
    if (const auto* token = std::get_if<Ptr<TokenData>>(&item)) return CountedName((*token)->Name, amount);
    if (const auto* poster = std::get_if<Ptr<InventoryPosterData>>(&item)) return (*poster)->name();
    if (const auto* shard = std::get_if<Ptr<ShardData>>(&item); shard && *shard) return (*shard)->Name();
    return {};
}

// Lists use a tile for one item after the other, so nothing of the one before may stay.
void InventoryTileScript::PopulateBase(Item item, int64_t amount, Click onClick)
{
    ClearRoutine();
    data = std::move(item);
    mOnClick = std::move(onClick);
    quantity = amount;
    if (ItemName) ItemName->SetText(NameOf(data, amount));
    const std::string words = Grouped(amount);
    Write(ItemAmount, words);
    Write(ItemAmountRed, words);
    SwitchStackDisplay();
    for (const Ref<SceneObject>& part : {FuseGO, tpRoot, shardFrameGO, shardConvertButton, HealthPackTimerObject}) Switch(part, false);
    Switch(label, false);
}

void InventoryTileScript::ShowPicture(const std::string& path)
{
    if (!ItemImage) return;
    // Loading it again would blank the picture and fade it in whenever the list is refreshed.
    const Ptr<Sprite> shown = ItemImage->IsComponentEnabled() ? ItemImage->GetSprite() : nullptr;
    if (!shown || shown->GetName() != path) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, ItemImage);
}

void InventoryTileScript::Populate(const Ptr<CurrencyData>& currency, int64_t amount, Click onClick)
{
    PopulateBase(currency, amount, std::move(onClick));
    // What pays for an item of the faction's store looks like that item.
    if (const Ptr<FactionMerchItemData> merch = FactionMerchItemDataManager::Instance().GetItemByCurrencyTokenID(currency->ID)) {
        if (const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(merch->MerchItemID)) ShowPicture(bag->BagTextureStore);
        else InventoryItem(merch->MerchItemID).LoadItemTextureToImage(ItemImage);
    } else if (!currency->IconTexture.empty()) {
        ShowPicture(currency->IconTexture);
    }
    BeginCurrencyTimers();
}

void InventoryTileScript::Populate(const Ptr<TokenData>& token, int64_t amount, Click onClick)
{
    PopulateBase(token, amount, std::move(onClick));
    ShowPicture(token->TokenTexture);
}

void InventoryTileScript::Populate(const Ptr<InventoryPosterData>& entry, Click onClick)
{
    PopulateBase(entry, entry->tp, std::move(onClick));
    if (entry->poster) ShowPicture(entry->poster->PosterTexture());
    if (entry->isFuse) ToggleStackDisplay(false); // it has no points, and its stars stand there
    if (!FuseGO) return;
    FuseGO->SetActive(entry->isFuse);
    if (entry->isFuse && entry->poster)
        WrestlerTileScript::SetPosterStars(*entry->poster, std::min(entry->rarity(), RarityStars.Count()), RarityStars, nullptr, nullptr);
    Switch(tpRoot, !entry->isFuse);
}

void InventoryTileScript::Populate(const Ptr<BoostItem>&, int64_t amount, Click onClick) { PopulateBase({}, amount, std::move(onClick)); }

void InventoryTileScript::PopulateEvoTokens(const Ptr<TokenData>& token, int64_t required, Click onClick)
{
    PopulateBase(token, required, std::move(onClick));
    ShowPicture(token->TokenTexture);
    ToggleStackDisplay(false);
    ShowRequirement(Owned().GetTokenCount(token), required, /*shortened=*/true);
}

void InventoryTileScript::PopulateShard(const Ptr<WrestlerItem>& wrestler, int64_t required, Click onClick)
{
    const Ptr<ShardData> shard = ShardDataManager::GetShardData(wrestler->Form->SSGroup()->ShardID());
    PopulateBase(shard, required, std::move(onClick));
    wrestlerNeedToConvertShard = wrestler;
    if (shard) ShowPicture(shard->PosterTexture);
    const int64_t owned = shard ? ShardDataManager::GetShardAmount(shard->ID) : 0;
    Switch(shardConvertButton, owned < required);
    ToggleStackDisplay(false);
    ShowRequirement(owned, required, /*shortened=*/true);
    Switch(shardFrameGO, true);
}

void InventoryTileScript::PopulateOpenGrabbag(const RewardEntry& reward, const Ptr<WrestlerItem>& wrestler, const Ptr<SSGroupData>& group)
{
    const Ptr<InventoryItem>& item = reward.ItemRewarded;
    Ptr<SSGroupData> shown;
    if (item && item->Shard) shown = ShardDataManager::GetSSGroupByShardId(item->Shard->ID);
    else if (item && item->Poster) shown = wrestler ? wrestler->Form->SSGroup() : group;
    if (const Ptr<SkinVisualData> look = shown ? shown->DefaultSkinData() : nullptr)
        if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance())
            sprites->LoadWrestlerPortrait_R33(look->PortraitTexture(), ItemImage);
    ItemImage->GetRectTransform().SetSize({95, 95});
    SetFrameRarityOpenGrabbag(wrestler);
    Switch(tpRoot, false);
}

void InventoryTileScript::SetFrameRarityOpenGrabbag(const Ptr<WrestlerItem>& wrestler)
{
    if (!matRegular) {
        if (!matSource) matSource = New<Material>();
        matRegular = matSource->Copy();
        matRegular->SetFloat("_Saturation", 1);
        matGrayscale = matSource->Copy();
        matGrayscale->SetFloat("_Saturation", 0.3f);
    }
    ItemImage->SetMaterial(wrestler ? matRegular : matGrayscale);
    if (!posterFrameTier) return;
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (sprites) posterFrameTier->SetSprite(sprites->GetWrestlerTileFrameSprite(wrestler ? wrestler->Form->Tier() : WrestlerTier::Bronze));
    posterFrameTier->GetObject().SetActive(true);
}

// ---- Amounts

void InventoryTileScript::ShowRequirement(int64_t owned, int64_t required, bool shortened)
{
    if (!label) return;
    const auto words = [&](int64_t number) { return shortened ? EngineUtils::FormatTruncateLargeNum(double(number)) : Grouped(number); };
    label->GetObject().SetActive(true);
    label->SetText(
        Format(owned < required ? "<color=@short>{0}</color>/{1}" : "<color=@mint>{0}</color>/{1}", words(owned), words(required)));
}

void InventoryTileScript::UpdateEvoTokensAmount(int64_t required)
{
    if (const auto* token = std::get_if<Ptr<TokenData>>(&data))
        ShowRequirement(Owned().GetTokenCount(*token), required, /*shortened=*/false);
    UpdateShardAmount(required);
}
void InventoryTileScript::UpdateShardAmount(int64_t required)
{
    if (const auto* shard = std::get_if<Ptr<ShardData>>(&data); shard && *shard)
        ShowRequirement(ShardDataManager::GetShardAmount((*shard)->ID), required, /*shortened=*/false);
}

void InventoryTileScript::ToggleStackDisplay(bool shown)
{
    if (shown) {
        SwitchStackDisplay();
        return;
    }
    for (const Ref<SceneObject>& badge : {StackObjectBlack, StackObjectRed}) Switch(badge, false);
    for (const Ref<Text>& amount : {ItemAmount, ItemAmountRed}) Switch(amount, false);
}

void InventoryTileScript::SwitchStackDisplay()
{
    const auto* currency = std::get_if<Ptr<CurrencyData>>(&data);
    const bool isRed = currency && (*currency)->CurrencyCategory == CurrencyCategoryEnum::BagToken;
    Switch(StackObjectRed, isRed);
    Switch(ItemAmountRed, isRed);
    Switch(StackObjectBlack, !isRed);
    Switch(ItemAmount, !isRed);
}

// ---- Looks and taps

void InventoryTileScript::OnCreated() { SetHighlightActive(false); }

void InventoryTileScript::OnDisabled()
{
    ClearRoutine();
    RegenTimerUpdating = false; // the routine that was about to ask the server has ended, too
}

void InventoryTileScript::SetHighlightActive(bool active)
{
    if (PulseTween && (active || wasActive)) {
        if (wasActive) PulseTween->End();
        else PulseTween->Play();
        Switch(HighlightRoot, !wasActive);
    }
    wasActive = active;
}

bool InventoryTileScript::isShardActive() const { return shardFrameGO && shardFrameGO->IsActive(); }

void InventoryTileScript::OnClickItem()
{
    if (!mOnClick) return;
    mOnClick(this);
    PlaySound(clickSound);
}

void InventoryTileScript::OnClickConverShard()
{
    if (!wrestlerNeedToConvertShard) return;
    const bool isTaught =
        !Preferences::Has("ViewedShardConvertTutorial") && !ShardConvertTabController::GiversFor(*wrestlerNeedToConvertShard).empty();
    UIManager::Instance()->QueuePush(!isTaught ? "shards_conversion_popup_r56" : "frontEnd_shard_convert_tutorial_popup_r56",
        New<ScreenInfo>(ScreenInfo{{"SS_Key", wrestlerNeedToConvertShard}}));
}

// ---- Currencies that grow by themselves

InventoryTileScript::Timer InventoryTileScript::TimerOf(const CurrencyData& currency)
{
    if (currency.ID == "FactionToken" || currency.ID == "InvasionEnergy") // others may give them instead
        return currency.RegenerationMax > 0 ? Timer::Regenerating : Timer::None;
    if (currency.CurrencyCategory == CurrencyCategoryEnum::HealthPack) return Timer::HealthPack;
    const bool isTicket =
        currency.CurrencyCategory == CurrencyCategoryEnum::FightCardToken && currency.ID == PlayerInfoScript::fightCardGenericTicketID;
    return isTicket ? Timer::FightTicket : Timer::None;
}

void InventoryTileScript::BeginCurrencyTimers()
{
    ClearRoutine();
    const auto* currency = std::get_if<Ptr<CurrencyData>>(&data);
    if (!currency || !*currency || !IsComponentRunning()) return;
    const Timer timer = TimerOf(**currency);
    if (timer != Timer::None) mRout = StartRoutine(CountDown(timer, *currency));
}

InventoryTileScript::Growth InventoryTileScript::GrowthOf(Timer timer, const CurrencyData& currency, int64_t ticketDate)
{
    const int64_t owned = Owned().GetCurrencyAmount(currency.ID);
    switch (timer) {
    case Timer::HealthPack: return {Owned().IsHealthPackBankMax(), Owned().GetTimeToRefillHealthPack(), Owned().HealthPack()};
    case Timer::FightTicket:
        return {Owned().IsFightTicketBankMax(), std::max<int64_t>(ticketDate - TFUtils::ServerTimeUtc().ToUnix(), 0), owned};
    default:
        return {owned >= currency.RegenerationMax, Owned().GetTimeToRefillRegenerationCurrency(currency.ID, currency.RegenerationTimeInMin),
            owned};
    }
}

Routine InventoryTileScript::CountDown(Timer timer, Ptr<CurrencyData> currency)
{
    const int64_t ticketDate = timer == Timer::FightTicket ? MiscParams::Instance().FightCardTicketRestoreDate().ToUnix() : 0;
    Switch(HealthPackTimerObject, true);
    const Ref<Text> header = HealthPackTimerObject ? HealthPackTimerObject->GetComponent<Text>() : nullptr;
    for (;; co_await Seconds(1)) {
        const Growth growth = GrowthOf(timer, *currency, ticketDate);
        if (header) header->SetComponentEnabled(!growth.isFull);
        if (ItemAmount) ItemAmount->SetText(Grouped(growth.owned));
        ShowGrowth(timer, growth);
    }
}

void InventoryTileScript::ShowGrowth(Timer timer, const Growth& growth)
{
    if (growth.isFull) {
        if (timer == Timer::Regenerating) Switch(HealthPackTimerObject, true);
        if (HealthPack_Timer) HealthPack_Timer->SetText(ZQXLocalization::Get("!!MAX"));
        return;
    }
    // When the next one is due, the server is asked for it. Until it answers, the timer of health packs stands at 0.
    const bool isDue = timer == Timer::HealthPack ? growth.seconds <= 0 : growth.seconds < 0;
    if (isDue && !RegenTimerUpdating && GetObject().IsActive()) StartRoutine(UpdateRegenerationTimer());
    if (timer != Timer::HealthPack) Switch(HealthPackTimerObject, timer == Timer::FightTicket ? growth.seconds >= 1 : !isDue);
    if (HealthPack_Timer && (!isDue || timer == Timer::HealthPack))
        HealthPack_Timer->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(growth.seconds, 0)));
}

Routine InventoryTileScript::UpdateRegenerationTimer()
{
    RegenTimerUpdating = true;
    co_await Seconds(1.1);
    co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    CurrencyManager::RefreshAllCurrencyRegenerationTimer(
        Bind(this, [](InventoryTileScript& self, bool, const Value&) { self.CurrencyRegenerationTimerCallback(); }),
        Bind(this, [](InventoryTileScript& self, bool) { self.RegenTimerUpdating = false; }));
}

void InventoryTileScript::CurrencyRegenerationTimerCallback()
{
    if (InventoryController::FindOpen()) RegenTimerUpdating = false;
    if (SpindleSessionManager::HasInstance()) SpindleSessionManager::Instance()->RequestCurrencyUpdate();
}
