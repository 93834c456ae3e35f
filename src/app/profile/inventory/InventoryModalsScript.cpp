#include "app/profile/inventory/InventoryModalsScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/ConsumableData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/RBEManager.h"
#include "gacha/boxes/SBGDataResponse.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMode.h"
#include "gacha/modal/GachaOpenController.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "social/DeepLinkManager.h"
#include "store/screen/HomeOffersPopupController.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/FitPicture.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

static const ScreenFacts s_facts(
    "frontEnd_inventory_modal", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(InventoryModalsScript)
{
    TEMPLATE("Prefabs/frontEnd_inventory_modal");
    FIELDS(PosterGroup, SquareImageGroup, ConsumableGroup, ButtonGoSuperstar, ButtonGoRoster, ButtonGoLoot, ButtonConfirm, ButtonOpen,
        ButtonGetMore)
    FIELDS(UnavailableGO, HealthpackTimerObject, ButtonConvertHealthPack, inventoryValue, objInventoryValue, PosterImage, SquareImage,
        ConsumableImage)
    FIELDS(PosterTPAmount, SquareItemAmount, ConsumableAmount, SquareItemAmountRoot, ItemDescription, ItemTitle, HealthpackTimerText,
        tpRoot, rarityStars)
    FIELDS(goLabelFactionBonus, lblFactionBonusDesc, subVipHealthPackController, vipBottomBarController, shardFrame, shardFrameGeneric)
    FIELDS(shardAmountText, ssPosterGO, ssPosterAmountText, fuseFrame, newRarityStar, txtNewRarityStar, objRarityStar)
    OPTIONAL_FIELDS(bottomBackground, ButtonOpenLoot)
    BUTTONS(OnClickSuperstar, OnClickRoster, OnClickLoot, OnClickOpenLoot, OnClickGetMore, OnClickConfirm, OnClickClose, OnClickGotoStore)
}

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

// ---- Who opens it

static constexpr std::string_view kModal = "frontEnd_inventory_modal";
static constexpr const char* keyType = "inventoryType";
static constexpr const char* keyAmount = "amount";
static constexpr const char* keyButton = "no_buttons";
static constexpr const char* keyData = "inventoryData";
static constexpr const char* keyBonus = "faction_bonus";
static constexpr const char* keyBonusDescription = "faction_bonus_desc";
static constexpr const char* keyAmountRange = "amount_range";
static constexpr const char* keyIsShard = "isShard";
static constexpr const char* keyDailyClaimReward = "isDailyClaimReward";

using Info = Ptr<ScreenInfo>;

static Info Describe(InventoryType type, Any item, int64_t amount, const InventoryModalsScript::Extras& extras)
{
    Info info = New<ScreenInfo>(ScreenInfo{{keyType, type}, {keyData, std::move(item)}, {keyAmount, amount}, {keyBonus, extras.bonus},
        {keyBonusDescription, extras.bonusText}});
    if (extras.noButtons) info->Add(keyButton, true);
    return info;
}
static void Open(const Info& info) { UIManager::Instance()->QueuePush(std::string(kModal), info, /*showOnTop=*/true); }

void InventoryModalsScript::ShowPoster(const Ptr<InventoryPosterData>& entry, const Extras& extras, int64_t multiplier)
{
    const Info info = Describe(InventoryType::Posters, entry, multiplier * entry->tp, extras);
    info->Add(keyDailyClaimReward, extras.isDailyClaimReward);
    info->Add(keyIsShard, false);
    Open(info);
}

void InventoryModalsScript::ShowPosterOverrideDescription(
    const Ptr<InventoryPosterData>& entry, std::string_view description, const Extras& extras)
{
    const Info info = Describe(InventoryType::Posters, entry, entry->tp, extras);
    info->Add("inventoryDesc", std::string(description));
    Open(info);
}

void InventoryModalsScript::ShowToken(const Ptr<TokenData>& token, int64_t amount, const Extras& extras)
{
    Open(Describe(InventoryType::Tokens, token, amount, extras));
}

void InventoryModalsScript::ShowLoot(const Ptr<CurrencyData>& currency, int64_t amount, const Extras& extras)
{
    if (!currency) return;
    if (currency->CurrencyCategory == CurrencyCategoryEnum::BagToken) {
        ShowDetailGrabBagPreview(currency->ID);
        return;
    }
    Extras allowed = extras;
    allowed.noButtons |= currency->CurrencyCategory == CurrencyCategoryEnum::HealthPack || currency->ID == "FactionToken";
    const bool isConsumable = currency->CurrencyCategory == CurrencyCategoryEnum::Consumable;
    Open(Describe(isConsumable ? InventoryType::Consumables : InventoryType::Loot, currency, amount, allowed));
}

void InventoryModalsScript::ShowGrabBag(const Ptr<GrabBag>& bag, int64_t amount, const Extras& extras)
{
    const Info info = Describe(InventoryType::Loot, bag, amount, extras);
    info->Add("inventoryIsGrabBag", true);
    Open(info);
}

void InventoryModalsScript::ShowGeneric(const Generic& what, const Extras& extras)
{
    const Info info = New<ScreenInfo>(ScreenInfo{{"inventorySprite", what.picture}, {"inventoryTitle", what.title},
        {"inventoryDesc", what.description}, {keyButton, true}, {keyBonus, extras.bonus}, {keyBonusDescription, extras.bonusText},
        {"inventoryAmount", what.amount}, {keyIsShard, what.isShard}});
    if (!what.texturePath.empty()) info->Add("inventorySpriteODLPath", what.texturePath);
    Open(info);
}

void InventoryModalsScript::ShowShard(const Ptr<ShardData>& shard, int64_t amount, const Extras& extras, std::string_view amountRange)
{
    if (!shard) return;
    const Info info = Describe(InventoryType::Shard, shard, amount, {.noButtons = extras.noButtons});
    info->Add("shardDesc", shard->Description());
    info->Add(keyAmountRange, std::string(amountRange));
    Open(info);
}
void InventoryModalsScript::ShowShard(const RewardEntry& reward) { ShowShard(reward.ItemRewarded->Shard, reward.Amount); }
void InventoryModalsScript::ShowShard(const PosterData& poster, int64_t amount)
{
    const Ptr<WrestlerData> superstar = poster.WrestlerToRecruit();
    if (superstar && superstar->SSGroup()) ShowShard(ShardDataManager::GetShardData(superstar->SSGroup()->ShardID()), amount);
}

void InventoryModalsScript::ShowDetailGrabBagPreview(std::string_view currencyID)
{
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(currencyID);
    if (!row) return;
    const Ptr<GrabBagInfo> bag = GrabBagInfo::OfUnclaimed(New<GrabBag>(row, true));
    UIManager::Instance()->QueuePush(
        "frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", bag}, {"grabbag_submode", GrabBagR23SubMode::R32_SBG_ViewOnly}}), true);
}
void InventoryModalsScript::ShowDetailGrabBagPreview(const RewardEntry& reward)
{
    ShowDetailGrabBagPreview(reward.ItemRewarded->Currency->ID);
}

void InventoryModalsScript::ShowReward(const Ptr<RewardEntry>& reward, const Extras& extras, std::string_view)
{
    if (!reward || !reward->ItemRewarded) return;
    const InventoryItem& item = *reward->ItemRewarded;
    if (item.Currency) {
        ShowLoot(item.Currency, reward->Amount, extras);
    } else if (item.Poster) {
        auto entry = New<InventoryPosterData>();
        entry->poster = item.Poster;
        if (const Ptr<WrestlerData> recruit = item.Poster->WrestlerToRecruit()) entry->wrestler = New<WrestlerItem>(recruit, 0);
        else entry->tp = item.Poster->TrainingPoint();
        ShowPoster(entry, extras);
    } else if (item.Token) {
        ShowToken(item.Token, reward->Amount, extras);
    } else if (item.Skin) {
        const Ptr<SkinVisualData> look = item.Skin->SkinVisual();
        ShowGeneric({.texturePath = look->SkinIcon(), .title = std::string(look->SkinNameUnlocalized()), .description = "!!SKINS_INFO"});
    } else if (item.Shard) {
        ShowShard(*reward);
    } else if (item.BeltGenerator || item.BuffRuneGenerator || item.BeltData || item.RuneData || item.SkillRuneGenerator) {
        BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward);
    }
}

// Of those that the player sees, not the draw of his first steps, which takes the same coins. One that is open comes first.
static Ptr<GachaEventStatus> FindLootFor(std::string_view currencyID)
{
    GachaEventDataManager& loot = GachaEventDataManager::Instance();
    const List<Ptr<GachaEventData>> seen = loot.GetEventsWithBadge();
    Ptr<GachaEventStatus> found;
    for (const Ptr<GachaEventStatus>& event : loot.GetCurrentEvents()) {
        const Ptr<CurrencyData>& price = event->Event->Currency;
        if (price && price->ID == currencyID && seen.Contains(event->Event) && (!found || (event->Active && !found->Active))) found = event;
    }
    return found;
}

static bool IsForOpenBox(std::string_view currencyID)
{
    return SBGManager::Instance() && SBGManager::Instance()->ActiveSBGEvents.Any([&](const Ptr<SBGDataResponse>& box) {
        return box->sbgEventData && box->sbgEventData->LTCCurrencyID == currencyID && box->IsActive();
    });
}

bool InventoryModalsScript::isRedeemableForLoot(std::string_view currencyID)
{
    const Ptr<GachaEventStatus> event = FindLootFor(currencyID);
    return (event && event->Active) || IsForOpenBox(currencyID);
}

// ---- What it shows

// The screen is used again and again: it begins without anything that another item may have left.
Routine InventoryModalsScript::PushRoutine(Info info)
{
    if (!info) info = New<ScreenInfo>();
    const bool hasType = info->KeyExists(keyType);
    mData = info->TryGet<Any>(keyData);
    mGrabBag = nullptr;
    if (hasType && !mData) co_return;

    HideDecorations();
    const bool bonus = info->TryGet<bool>(keyBonus);
    const std::string bonusText = info->TryGet<std::string>(keyBonusDescription);
    Switch(goLabelFactionBonus, bonus);
    Switch(lblFactionBonusDesc, bonus && !bonusText.empty());
    Write(lblFactionBonusDesc, bonusText);

    const int64_t amount = info->GetLong(keyAmount);
    if (!hasType) {
        ShowGenericContent(*info);
    } else {
        switch (info->Get<InventoryType>(keyType)) {
        case InventoryType::Loot: ShowLootContent(*info, amount); break;
        case InventoryType::Consumables: ShowConsumableContent(*mData.Get<Ptr<CurrencyData>>(), amount); break;
        case InventoryType::Posters: ShowPosterContent(*info, amount); break;
        case InventoryType::Tokens: ShowTokenContent(mData.Get<Ptr<TokenData>>(), amount); break;
        case InventoryType::Shard: ShowShardContent(*info, amount); break;
        default: break;
        }
        if (info->TryGet<bool>(keyButton)) ClearAllButtons();
    }
    if (ItemDescription && ItemDescription->GetText().empty()) Switch(ItemDescription, false);
    co_await UIScreen::PushRoutine(info);
}

void InventoryModalsScript::SetMode(Mode mode)
{
    ClearAllButtons();
    Switch(SquareImageGroup, mode == Mode::Square);
    Switch(ConsumableGroup, mode == Mode::Consumable);
    Switch(PosterGroup, mode == Mode::Poster || mode == Mode::Shard);
}

void InventoryModalsScript::ClearAllButtons()
{
    for (const Ref<SceneObject>& button :
        {ButtonGoSuperstar, ButtonGoRoster, ButtonGoLoot, ButtonOpenLoot, ButtonConfirm, UnavailableGO, ButtonGetMore})
        Switch(button, false);
}

void InventoryModalsScript::HideDecorations()
{
    StopRoutines(); // the countdown of the item before
    for (const Ref<SceneObject>& part : {shardFrame, shardFrameGeneric, ssPosterGO, fuseFrame, tpRoot, objRarityStar, ButtonOpen,
             ButtonConvertHealthPack, HealthpackTimerObject, SquareItemAmountRoot, objInventoryValue})
        Switch(part, false);
    Switch(newRarityStar, false);
    for (const Ref<SceneObject>& star : rarityStars) Switch(star, false);
    Switch(subVipHealthPackController, false);
    Switch(bottomBackground, true);
    Write(ItemTitle, "");
    Write(ItemDescription, "");
    Switch(ItemDescription, true);
    Write(inventoryValue, "");
    Switch(inventoryValue, true);
    Switch(shardAmountText, true);
}

void InventoryModalsScript::ShowBalance(int64_t owned)
{
    Write(inventoryValue, Localized("!!R54_OFFER_BALANCE_TEXT") + " " + Grouped(owned));
    Switch(objInventoryValue, bool(UIManager::Instance()->TryGetScreen<HomeOffersPopupController>()));
}

void InventoryModalsScript::ShowSquareAmount(int64_t amount)
{
    Switch(SquareItemAmountRoot, amount >= 1);
    Write(SquareItemAmount, Grouped(amount));
}

void InventoryModalsScript::ShowDescription(const ScreenInfo& info, std::string_view key)
{
    if (!info.KeyExists(key)) return;
    const std::string description = info.Get<std::string>(key);
    Switch(ItemDescription, !description.empty());
    Write(ItemDescription, Localized(description));
}

// Not the image's own size: an earlier picture may have changed that.
static Vector2 FrameOf(const Image& image) { return image.GetObject().GetParent()->GetRectTransform().GetSize(); }

void InventoryModalsScript::ShowPicture(const Ref<Image>& image, const std::string& path)
{
    if (!image) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, [image](const Ptr<Texture>&) {
        if (image) FitPicture(*image, FrameOf(*image));
    });
}

void InventoryModalsScript::ShowLootContent(const ScreenInfo& info, int64_t amount)
{
    SetMode(Mode::Square);
    if (info.TryGet<bool>("inventoryIsGrabBag")) {
        mGrabBag = mData.Get<Ptr<GrabBag>>();
        const GrabBagData& bag = *mGrabBag->Data;
        if (const Ptr<CurrencyData> price = bag.Curency()) ShowPicture(SquareImage, price->IconTexture);
        if (!bag.DisplayName.empty()) Write(ItemTitle, Localized(bag.DisplayName));
        if (!bag.Description.empty()) Write(ItemDescription, Localized(bag.Description));
        Switch(ButtonOpen, true);
    } else {
        const CurrencyData& currency = *mData.Get<Ptr<CurrencyData>>();
        const int64_t owned = Owned().GetCurrencyAmount(currency.ID);
        ShowBalance(owned);
        ShowPicture(SquareImage, currency.IconTexture);
        Write(ItemTitle, currency.CurrencyName());
        const bool tellsAmount = currency.ID == "StrapCurrency" || currency.ID == "BuffRuneCurrency" || currency.ID == "VSC";
        Write(ItemDescription, tellsAmount ? Format(Localized(currency.Description), ZQXLocalization::GetFormattedNumber(owned))
                                           : Localized(currency.Description));
        ShowLootActions(currency);
    }
    ShowSquareAmount(amount);
}

void InventoryModalsScript::ShowLootActions(const CurrencyData& currency)
{
    switch (currency.CurrencyCategory) {
    case CurrencyCategoryEnum::HealthPack:
        Switch(ButtonConvertHealthPack, true);
        UpdateHealthPackForSubscriber();
        Write(ItemDescription, PopulateHealthPackDescription(currency.Description));
        StartTimer(TimerMode::HealthPack);
        return;
    case CurrencyCategoryEnum::FightCardToken:
        if (currency.ID == PlayerInfoScript::fightCardGenericTicketID) StartTimer(TimerMode::FightTicket);
        return;
    case CurrencyCategoryEnum::CashContractToken: return;
    case CurrencyCategoryEnum::SkinShardToken: Switch(ButtonGoRoster, true); return;
    default: break;
    }
    if (currency.ID == "FactionToken") {
        Switch(ButtonConvertHealthPack, true);
        StartTimer(TimerMode::FactionToken);
    } else if (currency.CurrencyCategory == CurrencyCategoryEnum::PerkCurrency) {
        return;
    } else if (isRedeemableForLoot(currency.ID)) {
        Switch(ButtonGoLoot, true);
        const Ptr<GachaEventStatus> loot = FindLootFor(currency.ID);
        Switch(ButtonOpenLoot, loot && loot->Active && loot->Event->Cost == 1 && Owned().GetCurrencyAmount(currency.ID) > 0);
    } else if (currency.CurrencyCategory == CurrencyCategoryEnum::StarFillCurrency) {
        Switch(ButtonGoRoster, true);
    } else if (currency.CurrencyCategory == CurrencyCategoryEnum::GachaToken) { // all others are always good for something
        Switch(UnavailableGO, true);
    }
}

static std::string DescribeConsumable(std::string_view currencyID)
{
    const Ptr<ConsumableData> row = ConsumableDataManager::Instance().GetFromCurrencyId(currencyID);
    return row ? row->Description() : std::string();
}

void InventoryModalsScript::ShowConsumableContent(const CurrencyData& currency, int64_t amount)
{
    ShowBalance(Owned().GetCurrencyAmount(currency.ID));
    if (currency.CurrencyCategory != CurrencyCategoryEnum::Consumable) return;
    SetMode(Mode::Consumable);
    ShowPicture(ConsumableImage, currency.IconTexture);
    Write(ConsumableAmount, amount > 1 ? "x" + Grouped(amount) : "");
    Switch(ButtonGetMore, true);
    Write(ItemTitle, currency.CurrencyName());
    Write(ItemDescription, DescribeConsumable(currency.ID));
}

void InventoryModalsScript::ShowPosterContent(const ScreenInfo& info, int64_t amount)
{
    SetMode(Mode::Poster);
    const InventoryPosterData& entry = *mData.Get<Ptr<InventoryPosterData>>();
    const bool isShard = info.TryGet<bool>(keyIsShard), isTP = entry.poster && entry.poster->IsTPPoster();
    ShowBalance(Owned().GetTPValue(entry.abilityColor()));
    const bool isTraining = info.TryGet<bool>(keyDailyClaimReward) || (entry.poster && entry.poster->Name() == "!!TP_POSTER_1");
    Write(ItemTitle, isTraining ? Localized("!!SORT_TP") : entry.name());
    if (!isTP && !isShard) Switch(inventoryValue, false);
    const auto showAmount = [amount](const Ref<Text>& label, const Ref<SceneObject>& frame) {
        if (amount < 1) return;
        Write(label, Grouped(amount));
        Switch(frame, true);
    };
    if (isTP) showAmount(PosterTPAmount, tpRoot);
    else if (isShard) showAmount(shardAmountText, shardFrame);
    else showAmount(ssPosterAmountText, ssPosterGO);
    if (entry.poster) ShowPicture(PosterImage, entry.poster->PosterTexture());
    Switch(ButtonGoRoster, true);
    ShowDescription(info, "inventoryDesc");
    Switch(fuseFrame, entry.isFuse);
    if (!entry.poster) return;
    WrestlerTileScript::SetPosterStars(
        *entry.poster, entry.rarity(), rarityStars, objRarityStar ? newRarityStar : nullptr, txtNewRarityStar);
    Switch(objRarityStar, newRarityStar && newRarityStar->GetObject().IsActiveItself());
}

void InventoryModalsScript::ShowTokenContent(const Ptr<TokenData>& token, int64_t amount)
{
    SetMode(Mode::Square);
    ShowBalance(Owned().GetTokenCount(token));
    ShowPicture(SquareImage, token->TokenTexture);
    Write(ItemTitle, Localized(token->Name));
    Write(ItemDescription, Localized(token->Desc));
    ShowSquareAmount(amount);
    Switch(ButtonGoRoster, true);
}

void InventoryModalsScript::ShowShardContent(const ScreenInfo& info, int64_t amount)
{
    SetMode(Mode::Shard);
    const ShardData& shard = *mData.Get<Ptr<ShardData>>();
    Switch(shardFrame, true);
    Write(ItemTitle, shard.Name());
    const std::string range = info.TryGet<std::string>(keyAmountRange);
    Write(shardAmountText, range.empty() ? Grouped(amount) : range);
    Switch(shardAmountText, !range.empty() || amount >= 1);
    ShowPicture(PosterImage, shard.PosterTexture);
    ShowDescription(info, "shardDesc");
}

void InventoryModalsScript::ShowGenericContent(const ScreenInfo& info)
{
    SetMode(Mode::Square);
    if (info.KeyExists("inventorySpriteODLPath")) {
        ShowPicture(SquareImage, info.Get<std::string>("inventorySpriteODLPath"));
    } else if (SquareImage) {
        SquareImage->SetSprite(info.TryGet<Ptr<Sprite>>("inventorySprite"));
        SquareImage->SetComponentEnabled(bool(SquareImage->GetSprite()));
        FitPicture(*SquareImage, FrameOf(*SquareImage));
    }
    Write(ItemTitle, Localized(info.TryGet<std::string>("inventoryTitle")));
    if (info.KeyExists("inventoryDesc")) {
        const std::string key = info.Get<std::string>("inventoryDesc");
        if (key == "!!CURRENCY_HEALTHPACK_DESC" || key == "!!SUBSCRIPTION_POPUP_BOOST_HB_DESC") UpdateHealthPackForSubscriber();
        Write(ItemDescription, PopulateHealthPackDescription(key));
    }
    if (const int amount = info.TryGet<int>("inventoryAmount"); amount > 1) ShowSquareAmount(amount);
    Switch(shardFrameGeneric, info.TryGet<bool>(keyIsShard));
}

// ---- Health packs, and currencies that grow by themselves

std::string InventoryModalsScript::PopulateHealthPackDescription(std::string_view key)
{
    const MiscParams& settings = MiscParams::Instance();
    LKPlayerData& player = PlayerInfoScript::Player();
    const bool isBoosted = PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber() || (player.isVIPActive() && player.vipLevel() > 0);
    const std::string healed = std::to_string(settings.GetHealthPackageValueByRatio(player.healthRatio()));
    const std::string minutes = Localized("!!MIN_ABBREV");
    const float packsForOne = settings.HealthPackBankRatio > 0 ? 1 / settings.HealthPackBankRatio : 0;
    const std::pair<std::string_view, std::string> values[] = {{"<heal_value>", isBoosted ? "<color=@mint>" + healed + "</color>" : healed},
        {"<regenerate_duration>", std::to_string(settings.HealthPackReplenishRate / 60) + (minutes == "min" ? " min" : minutes)},
        {"<current_max_cap>", std::to_string(Owned().GetHealthPackCapacity())}, {"<max_cap>", std::to_string(settings.HealthPackBankMax)},
        {"<cap_increase>", std::to_string(ToInt(packsForOne))},
        {"<cap_increase_base>", std::to_string(ToInt(packsForOne * settings.HealthPackBankRatio))}};
    std::string text = Localized(key);
    for (const auto& [placeholder, value] : values) text = ReplaceAll(text, placeholder, value);
    return text;
}

void InventoryModalsScript::UpdateHealthPackForSubscriber()
{
    const Ref<UIScreen> below = UIManager::Instance()->UnderTopScreen();
    if (vipBottomBarController && below && below->m_PrefabShortName == "frontEnd_vip_room")
        vipBottomBarController->gotoStoreClickCallBack = Bind(this, &InventoryModalsScript::OnClickGotoStore);
    if (subVipHealthPackController) {
        Switch(bottomBackground, false);
        subVipHealthPackController->GetObject().SetActive(true);
        subVipHealthPackController->PopulateUI();
    }
    if (vipBottomBarController) vipBottomBarController->SetPromotionIsLTVTargeting(true);
}

// Only over the inventory, be it a screen or a tab.
void InventoryModalsScript::StartTimer(TimerMode mode)
{
    const Ref<UIScreen> below = UIManager::Instance()->UnderTopScreen();
    if (below && below->GetComponentBelow<InventoryController>())
        StartRoutine(CountDown(mode, CurrencyDataManager::Instance().GetData("FactionToken")));
}

Routine InventoryModalsScript::CountDown(TimerMode mode, Ptr<CurrencyData> factionToken)
{
    const Ref<Text> header = HealthpackTimerObject ? HealthpackTimerObject->GetComponent<Text>() : nullptr;
    for (;; co_await Seconds(1)) {
        bool isFull = false;
        int64_t seconds = -1;
        switch (mode) {
        case TimerMode::HealthPack:
            isFull = Owned().IsHealthPackBankMax();
            seconds = Owned().GetTimeToRefillHealthPack();
            break;
        case TimerMode::FactionToken:
            if (!factionToken) co_return;
            isFull = Owned().GetCurrencyAmount("FactionToken") >= factionToken->RegenerationMax;
            seconds = Owned().GetTimeToRefillRegenerationCurrency("FactionToken", factionToken->RegenerationTimeInMin);
            break;
        case TimerMode::FightTicket:
            isFull = Owned().IsFightTicketBankMax();
            seconds = Owned().GetTimeToRefillFightTickets();
            break;
        }
        Switch(HealthpackTimerObject, isFull || seconds >= 0);
        if (header) header->SetComponentEnabled(!isFull);
        if (isFull) Write(HealthpackTimerText, Localized("!!MAX"));
        else if (seconds >= 0) Write(HealthpackTimerText, PlayerInfoScript::BuildSeasonDaysString(seconds));
    }
}

// ---- Buttons

static bool IsScreenBusy() { return !UIManager::Instance()->IsIdle(); }
static void OpenMenu(MenuType menu)
{
    if (BottomMenuController::Instance()) BottomMenuController::Instance()->OnClickButtonScreenInfo(menu, nullptr);
    else DeepLinkManager::Instance()->StartMenuTransition(menu);
}

void InventoryModalsScript::OnClickSuperstar() { OnClickRoster(); }
void InventoryModalsScript::OnClickRoster()
{
    if (!IsScreenBusy()) OpenMenu(MenuType::Roster);
}

void InventoryModalsScript::OnClickOpenLoot()
{
    const Ptr<CurrencyData>* currency = mData.Try<Ptr<CurrencyData>>();
    if (!IsScreenBusy() && currency) GachaOpenController::Instance()->OpenGachaModal(FindLootFor((*currency)->ID));
}

void InventoryModalsScript::OnClickLoot()
{
    if (IsScreenBusy()) return;
    if (mGrabBag) {
        InventoryOpenController::GrabBag(mGrabBag, /*league=*/0, /*isFreeBag=*/false);
        return;
    }
    const Ptr<CurrencyData>* currency = mData.Try<Ptr<CurrencyData>>();
    if (!BottomMenuController::Instance() || !currency) return OpenMenu(MenuType::Gacha);
    const Info info = New<ScreenInfo>(ScreenInfo{{"gotoCurrency", (*currency)->ID}});
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Gacha, info, "frontEnd_gacha_details");
}

void InventoryModalsScript::OnClickGetMore()
{
    if (RBEManager::Instance()) RBEManager::Instance()->isAvoidBroadcasting = true;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested(
        "larkspur://dat.Action.grabbag/" + MiscParams::Instance().GrabBagUpSell_Consumable);
}

void InventoryModalsScript::OnClickGotoStore()
{
    if (BottomMenuController::Instance()) BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, nullptr);
}

// ---- Below an offer of subscriptions

static void Show(const Ref<SceneObject>& root, bool shown)
{
    const Ref<CanvasGroup> group = root ? root->GetComponent<CanvasGroup>() : nullptr;
    if (!group) return;
    group->SetAlpha(shown ? 1 : 0);
    group->SetCatchesTouches(shown);
}

void InventoryModalsScript::HideOnPushSubscriptionScreen() { Show(hideFocusRoot, false); }
void InventoryModalsScript::ShowOnCloseSubscriptionScreen() { StartRoutine(ShowAgain()); }
Routine InventoryModalsScript::ShowAgain()
{
    co_await Seconds(0.15);
    Show(hideFocusRoot, true);
}
void InventoryModalsScript::OnFocus()
{
    ShowOnCloseSubscriptionScreen();
    UIScreen::OnFocus();
}
