/*
 * Turns a reward id, a text or a server record into an entry with an item, an amount and what the
 * gacha screens show. The constructors all end in Fill, which looks the id up in the tables and
 * falls back on the belt or rune that the record describes. Both GachaResultToRewardEntry variants
 * go through Read, which may credit training points, and a converted belt or rune joins the
 * player's inventory on the way. Building an entry can thus change the player's resources and is
 * more than a look at the record.
 */
#include "items/RewardEntry.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/CountedName.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/GachaEventData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/BadgeData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

RewardEntry::RewardEntry(std::string_view id, int amount, int weight, int dropLevel, PosterUsageType usage, int balance, bool isBonus,
    const Value& record, bool isGuaranteed, std::string_view displayTier)
    : Weight(weight), isBonusItem(isBonus), beltRuneData(record), IsGuaranteedReward(isGuaranteed)
{
    ParseGachaDisplayerTier(displayTier);
    Fill(id, amount, dropLevel, usage, balance, {}, {}, -1, record);
}
RewardEntry::RewardEntry(std::string_view text, std::string_view name, std::string_view icon, int count, const Value& record)
    : rewardAsString(text), beltRuneData(record)
{
    const List<std::string> parts = Split(text, ':');
    int amount = 1;
    // The text has the form id:amount. ABC:5, for example, gives the id ABC and the amount 5,
    // while ABC alone gives 1; parts after the second are ignored.
    if (parts.size() > 1) TryParseNumber(parts[1], amount);
    Fill(parts[0], amount, -1, PosterUsageType::None, 0, name, icon, count, record);
}
RewardEntry::RewardEntry(std::string_view id, int amount, std::string_view name, std::string_view icon, int count, const Value& record)
    : rewardAsString(id), beltRuneData(record)
{
    Fill(id, amount, -1, PosterUsageType::None, 0, name, icon, count, record);
}
// rewardPoster is set before Fill runs, because Fill passes it on to the item.
RewardEntry::RewardEntry(std::string_view id, int amount, int weight, int dropLevel, Ptr<GachaRewardPoster> poster, const Value& record)
    : Weight(weight), rewardPoster(std::move(poster)), beltRuneData(record)
{
    Fill(id, amount, dropLevel, PosterUsageType::None, 0, {}, {}, -1, record);
}
RewardEntry::RewardEntry(std::string_view id, int amount, std::string_view mentorID, Ptr<WrestlerItem> mentor)
    : wrestlerID(mentorID), MentorWrestlerItem(std::move(mentor))
{
    Fill(id, amount, -1, PosterUsageType::None, 0, {}, {}, -1, {});
}

// ---- What an id means

static bool IsConversion(const Value& record) { return record.IsMap() && record.Contains("converted_to"); }

// The belt or rune that the server's record describes, or none. One into which something was converted is the player's from now on.
static Ptr<InventoryItem> MakeBeltOrRune(const Value& record)
{
    if (!record.IsMap()) return nullptr;
    const bool isConverted = IsConversion(record);
    // A converted record names its result in converted_to, others their own ID. The text only has
    // to contain belt or rune in lower case, and belt is tested first, so an id with both words is
    // a belt.
    const std::string kind = TFUtils::LoadString(record, isConverted ? "converted_to" : "ID", "");
    BeltRuneManager_R39& owned = *PlayerInfoScript::Resources().GetBeltRuneManager();
    if (kind.find("belt") != kind.npos) {
        auto belt = New<BeltItem_R39>(record);
        // A record without a conversion only describes the belt and adds nothing to the inventory
        // here.
        if (isConverted) owned.AddBeltItem(belt, /*isNew=*/true, /*dispatchRosterBadge=*/true);
        return New<InventoryItem>(belt);
    }
    if (kind.find("rune") != kind.npos) {
        auto rune = New<RuneItem_R39>(record);
        if (isConverted) owned.AddRuneItem(rune, /*earning=*/true, /*isNew=*/true, /*dispatchRosterBadge=*/true);
        return New<InventoryItem>(rune);
    }
    return nullptr;
}

// A generator stands for itself until the server has converted it.
static Ptr<InventoryItem> FindBeltOrRune(std::string_view id, const Value& record)
{
    // After a conversion the generator is passed over even if its id is known, since the record
    // now says what came out of it. An id that is no generator also leads to the record.
    const Ptr<InventoryItem> generator = IsConversion(record) ? nullptr : InventoryItem::FindGenerator(id);
    return generator ? generator : MakeBeltOrRune(record);
}

static Ptr<InventoryItem> FindItem(std::string_view id, int dropLevel)
{
    // Badges are asked for separately because the constructor that takes only an id does not look
    // them up. Its empty item is turned into null so that Fill can go on to belts and runes.
    if (Ptr<BadgeData> badge = BadgeDataManager::Instance().GetData(id)) return New<InventoryItem>(badge, dropLevel);
    auto item = New<InventoryItem>(id);
    return item->ItemType == InventoryItemType::Empty ? nullptr : item;
}

void RewardEntry::Fill(std::string_view id, int amount, int dropLevel, PosterUsageType usage, int balance, std::string_view name,
    std::string_view icon, int count, const Value& record)
{
    itemID = id;
    // What the tables know replaces the current item. If they know nothing, an item that is
    // already there stays, and only an entry without one looks among belts and runes.
    if (Ptr<InventoryItem> item = FindItem(id, dropLevel)) ItemRewarded = item;
    else if (!ItemRewarded) ItemRewarded = FindBeltOrRune(id, record);
    // An unknown id is logged and the entry lives on without an item, so the other methods have to
    // check ItemRewarded.
    if (!ItemRewarded && !id.empty()) LogWarning("The tables lack the reward '" + itemID + "'.");
    if (ItemRewarded) {
        if (rewardPoster) ItemRewarded->RewardPoster = rewardPoster;
        ItemRewarded->PosterUsage = usage;
        ItemRewarded->Balance = balance;
    }
    Fill(ItemRewarded, amount, name, icon, count);
}
void RewardEntry::Fill(Ptr<InventoryItem> item, int amount, std::string_view name, std::string_view icon, int count)
{
    ItemRewarded = std::move(item);
    Amount = amount;
    nameOverride = name;
    iconOverride = icon;
    countOverride = count;
}

std::string RewardEntry::DisplayName(int64_t amount) const
{
    if (!ItemRewarded) return {};
    // Currencies, tokens, shards and posters get a name that depends on the amount, made from a
    // text key; the rest have one name for any amount.
    if (const Ptr<CurrencyData>& currency = ItemRewarded->Currency) return CountedName(currency->CurrencyNameUnlocalized(), amount);
    if (const Ptr<TokenData>& token = ItemRewarded->Token) return CountedName(token->Name, amount);
    if (IsShard()) return CountedName("!!R29_SUPERSTAR_SHARDS", amount);
    return ItemRewarded->Poster ? CountedName(ItemRewarded->Poster->Name(), amount) : ItemRewarded->GetItemName();
}

// ---- The server's record

// For servers that leave it to the game what becomes of a poster.
static PosterUsageType UsePoster(std::string_view id)
{
    // Decides and also books the result: New and Fuse change nothing here, while TP adds the
    // training points at once. With 100 in SS_TP_Pool and a poster worth 50 that cannot fuse, the
    // pool then holds 150.
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id);
    if (!poster) return PosterUsageType::None;
    LKResourceData& resources = PlayerInfoScript::Resources();
    const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
    if (!recruit) {
        resources.Color_TP_Pools.Make(NameOf(poster->AbilityColor())) += poster->TrainingPoint();
        return PosterUsageType::TP;
    }
    const Ptr<WrestlerItem> owned = resources.GetWrestlerFromGroupId(recruit->GroupID());
    if (!owned) return PosterUsageType::New;
    if (owned->CanFuse(*poster)) return PosterUsageType::Fuse;
    owned->SS_TP_Pool += poster->TrainingPoint();
    return PosterUsageType::TP;
}

namespace {
// What only gachas say about their rewards.
struct GachaDisplay {
    bool isGuaranteed = false;
    std::string tier, skinID;
};
}

// All that must be there is read first, so that a record that fails has given the player nothing.
static Ptr<RewardEntry> Read(const Value& record, const std::string& id, const GachaDisplay& display)
{
    const int amount = TFUtils::LoadInt(record, "amount");
    const int dropLevel = TFUtils::LoadInt(record, "drop_level");
    const int balance = TFUtils::LoadInt(record, "balance");
    const std::string convertedTo = TFUtils::LoadString(record, "converted_to");
    const int convertedAmount = TFUtils::LoadInt(record, "converted_to_amount");
    const bool isBonus = TFUtils::LoadBool(record, "is_bonus_item", false);

    // A poster_usage in the record is taken as it is, and no points are booked here.
    const PosterUsageType usage =
        record.Contains("poster_usage") ? PosterUsageType(TFUtils::LoadInt(record, "poster_usage")) : UsePoster(id);
    auto reward = New<RewardEntry>(id, amount, 0, dropLevel, usage, balance, isBonus, record, display.isGuaranteed, display.tier);
    // A poster used to fuse brings no skin.
    if (usage == PosterUsageType::New || usage == PosterUsageType::TP) reward->ExtraRewardSkinID = display.skinID;
    const bool isBeltOrRune =
        reward->ItemRewarded && (reward->ItemRewarded->BeltData || reward->ItemRewarded->RuneData); // as what they were rolled
    // A converted belt or rune is already the ItemRewarded of this entry, so a nested entry would
    // repeat it. For other kinds, a converted_to_amount of 20 becomes a nested entry with the
    // amount 20.
    if (!convertedTo.empty() && !isBeltOrRune) reward->ConvertedToItem = New<RewardEntry>(convertedTo, convertedAmount);
    return reward;
}

Ptr<RewardEntry> RewardEntry::GachaResultToRewardEntry(const Value& record)
{
    if (!record.IsMap() || record.Map().empty()) return nullptr;
    GachaDisplay display{.isGuaranteed = TFUtils::LoadBool(record, "is_guaranteed_reward", false)};
    // Without a gacha_id map the tier stays empty, which ParseGachaDisplayerTier reads as Rarity1.
    if (const Value* gacha = record.Find("gacha_id"); gacha && gacha->IsMap()) {
        display.tier = TFUtils::LoadString(*gacha, "DisplayTier", "", true);
        display.skinID = TFUtils::LoadString(*gacha, "Skin", "", true);
    }
    return Read(record, TFUtils::LoadString(record, "item_id"), display);
}

Ptr<RewardEntry> RewardEntry::GachaResultToRewardEntry_r25(const Value& record)
{
    if (!record.IsMap() || record.Map().empty()) return nullptr;
    // The old id is translated before Read, so that the tables are asked for the new one. The
    // empty display means no guarantee, no skin and the tier Rarity1.
    return Read(record, VipUltil_R25::ConvertOldGachaTokenToNewType(TFUtils::LoadString(record, "item_id")), {});
}

// ---- How a gacha shows it

static constexpr struct {
    // The position in the table is the value of GachaDisplayTier, so the rows must keep the order
    // of the enum. RARITY3, at index 2, becomes GachaDisplayTier(2), which leads back to the text
    // key !!GACHA_RARITY3_STRING and the colour 17, 146, 255.
    std::string_view name;
    uint8_t red, green, blue;
} kTiers[] = {{"RARITY1", 158, 178, 150}, {"RARITY2", 119, 152, 107}, {"RARITY3", 17, 146, 255}, {"RARITY4", 248, 120, 23},
    {"RARITY5", 178, 126, 255}, {"RARITY6", 255, 28, 12}, {"RARITYFEATURED", 255, 241, 87}};

void RewardEntry::ParseGachaDisplayerTier(std::string_view text)
{
    // Stays if no name matches exactly, upper case included.
    gachaDisplayTier = GachaDisplayTier::Rarity1;
    for (size_t i = 0; i < std::size(kTiers); ++i)
        if (kTiers[i].name == text) gachaDisplayTier = GachaDisplayTier(i);
}
std::string RewardEntry::GetGachaDisplayerTierString() const
{
    // A value outside the enum must not index the table.
    if (!IsDefined(gachaDisplayTier)) return {};
    return ZQXLocalization::Get("!!GACHA_" + std::string(kTiers[size_t(gachaDisplayTier)].name) + "_STRING");
}
Color RewardEntry::GetGachaDisplayerTierColor() const
{
    if (!IsDefined(gachaDisplayTier)) return Color{1, 1, 1, 1};
    const auto& tier = kTiers[size_t(gachaDisplayTier)];
    return Color::FromBytes(tier.red, tier.green, tier.blue);
}

bool RewardEntry::IsDuplicatePoster() const
{
    // TP posters are left out because they can have the same usage without being a second copy of
    // a superstar.
    return ItemRewarded && ItemRewarded->Poster && !ItemRewarded->Poster->IsTPPoster() && ItemRewarded->PosterUsage == PosterUsageType::TP;
}
Ptr<RewardEntry> RewardEntry::ConvertSSPosterRewardToShardReward(int amount) const
{
    // The reward must be a poster whose recruit has a group, as both are used unchecked.
    return New<RewardEntry>(GetRecruit()->SSGroup()->ShardID(), amount);
}

// ---- Shards

Ptr<SSGroupData> RewardEntry::FindSuperstarGroup() const
{
    // A shard finds its group by its own id, a duplicate poster through its recruit. For other
    // rewards the result is null, which the amounts below turn into 0.
    if (IsShard()) return ShardDataManager::GetSSGroupByShardId(itemID);
    const Ptr<WrestlerData> recruit = IsDuplicatePoster() ? GetRecruit() : nullptr;
    return recruit ? recruit->SSGroup() : nullptr;
}
int RewardEntry::GetAmoutOfShardToFuseOrRecruit() const
{
    const Ptr<SSGroupData> group = FindSuperstarGroup();
    return group ? ShardDataManager::GetAmountOfShardToFuseOrRecruit(*group) : 0;
}
int RewardEntry::GetCurrentAmoutOfShard() const
{
    const Ptr<SSGroupData> group = FindSuperstarGroup();
    return group ? ShardDataManager::GetShardAmount(*group) : 0;
}
bool RewardEntry::CanFuseOrRecruitByShard() const
{
    const Ptr<SSGroupData> group = FindSuperstarGroup();
    if (!group) return false;
    const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group->ID);
    if (!owned) return true;
    const int needed = GetAmoutOfShardToFuseOrRecruit();
    // For an owned superstar, a need of 0 gives false. With 50 needed and 60 held, rarity 3
    // against a target of 4 gives true, and rarity 4 gives false.
    return needed > 0 && GetCurrentAmoutOfShard() >= needed && owned->GetIntRarity() < group->ShardTargetRarity();
}

void RewardEntry::CategorizeGachaRewards(const GachaEventStatus* event)
{
    if (!ItemRewarded) return;
    // A guaranteed reward counts as top only while GachaGuaranteedRewardOnTop is on. The event may
    // be null; its list of top rewards is then skipped.
    const bool isTop = (IsGuaranteedReward && MiscParams::Instance().GachaGuaranteedRewardOnTop) || IsNewPoster() || IsPosterCanfuse() ||
                       (event && event->Event && event->Event->topRewards.Contains(itemID));
    if (isTop) {
        gachaSummaryCategory = GachaSummaryCategory::TopReward;
        return;
    }
    if (!IsShard() && !IsDuplicatePoster()) return;

    // Remains when no group is found, or when the superstar is not owned and its group is
    // Excluded.
    gachaSummaryCategory = GachaSummaryCategory::NewSSShard;
    const Ptr<SSGroupData> group = FindSuperstarGroup();
    if (!group) return;
    Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group->ID);
    if (superstar) gachaSummaryCategory = GachaSummaryCategory::OwnedSSShard;
    else if (group->InventoryPortraitState() == SSGroupData::PortraitState::Excluded) return;
    else superstar = New<WrestlerItem>(group->GetWrestlerIDWithTargetShardRarity(), 0);
    // An owned superstar and one built just above are asked alike; the built one serves only this
    // question and is not added to the resources here.
    if (superstar->Form && superstar->CanFuseOrRecruitByShard()) gachaSummaryCategory = GachaSummaryCategory::TopReward;
}

void RewardEntry::LoadItemTextureToImage(const Ref<Image>& image, InventoryItem::PictureCallback done, bool disableFadeIn) const
{
    if (!image) return;
    // The override icon wins, but if it cannot be loaded the item's own picture is used. With
    // neither, done still runs with null; only a missing image ends without a call.
    if (Ptr<Sprite> sprite = iconOverride.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(iconOverride)) {
        image->SetSprite(sprite);
        image->GetObject().SetActive(true);
        image->SetComponentEnabled(true);
        if (done) done(sprite->GetTexture());
    } else if (ItemRewarded) {
        ItemRewarded->LoadItemTextureToImage(image, std::move(done), disableFadeIn);
    } else if (done) {
        done(nullptr);
    }
}

// Both tiles open the same popup, which gets the whole entry, not only the belt or rune.
void RewardEntry::OnClickRuneTile() { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(Self(this)); }
void RewardEntry::OnClickBeltTile() { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(Self(this)); }
