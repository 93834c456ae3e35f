#pragma once
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "items/InventoryItem.h"

class GachaEventStatus;

ENUM(GachaDisplayTier, Rarity1 = 0, Rarity2, Rarity3, Rarity4, Rarity5, Rarity6, RarityFeatured)
ENUM(GachaSummaryCategory, TopReward = 0, NormalReward, NewSSShard, OwnedSSShard) // shards of superstars, and second posters

// One line of what the player gets: an item, how many, and how screens show it.
class RewardEntry : public Shared {
public:
    RewardEntry(std::string_view itemID, int amount, int weight = 0, int dropLevel = -1, PosterUsageType usage = PosterUsageType::None,
        int balance = 0, bool isBonus = false, const Value& record = {}, bool isGuaranteed = false, std::string_view displayTier = {});
    // "SoftCurrency:500"; one without a number. No override: an empty text, or -1.
    explicit RewardEntry(std::string_view text, std::string_view nameOverride = {}, std::string_view iconOverride = {},
        int countOverride = -1, const Value& record = {});
    RewardEntry(std::string_view itemID, int amount, std::string_view nameOverride, std::string_view iconOverride, int countOverride,
        const Value& record);
    RewardEntry(Ptr<InventoryItem> item, int amount) : ItemRewarded(std::move(item)), Amount(amount) {}
    RewardEntry(std::string_view itemID, int amount, int weight, int dropLevel, Ptr<GachaRewardPoster> poster, const Value& record);
    RewardEntry(std::string_view itemID, int amount, std::string_view mentorID, Ptr<WrestlerItem> mentor); // of a mentor

    // As the server describes it. Reading it may give the player belts, runes and training points, so read each once.
    static Ptr<RewardEntry> GachaResultToRewardEntry(const Value& record);     // none for an empty one; throws when something is missing
    static Ptr<RewardEntry> GachaResultToRewardEntry_r25(const Value& record); // in the older form

    void Fill(std::string_view id, int amount, int dropLevel, PosterUsageType usage, int balance, std::string_view nameOverride,
        std::string_view iconOverride, int countOverride, const Value& record);
    void Fill(Ptr<InventoryItem> item, int amount, std::string_view nameOverride, std::string_view iconOverride, int countOverride);

    std::string DisplayName() const { return DisplayName(GetItemCount()); }
    std::string DisplayName(int64_t amount) const; // beside another amount than its own
    std::string GetItemName() const { return nameOverride.empty() ? DisplayName() : nameOverride; }
    int GetItemCount() const { return countOverride >= 0 ? countOverride : Amount; }
    static std::string GetRewardID(std::string_view text, char separator) { return std::string(text.substr(0, text.find(separator))); }

    void ParseGachaDisplayerTier(std::string_view text);
    std::string GetGachaDisplayerTierString() const;
    Color GetGachaDisplayerTierColor() const;

    InventoryItemType GetItemType() const { return ItemRewarded ? ItemRewarded->ItemType : InventoryItemType::Empty; }
    Ptr<WrestlerData> GetRecruit() const { return ItemRewarded ? ItemRewarded->GetRecruit() : nullptr; }
    bool IsSSPoster() const { return bool(GetRecruit()); }
    bool IsTPPoster() const { return GetItemType() == InventoryItemType::Poster && !GetRecruit(); }
    bool IsBeltRuneGenerator() const { return ItemRewarded && ItemRewarded->IsBeltRuneGenerator(); }
    bool IsGrabbag() const { return ItemRewarded && ItemRewarded->IsGrabbag(); }
    bool IsNewPoster() const { return IsPosterFor(PosterUsageType::New); }
    bool IsPosterCanfuse() const { return IsPosterFor(PosterUsageType::Fuse); }
    bool IsShard() const { return GetItemType() == InventoryItemType::Shard; }
    bool IsDuplicatePoster() const;
    Ptr<RewardEntry> ConvertSSPosterRewardToShardReward(int amount) const;

    void SetCategoryForExtraReward(GachaSummaryCategory category) { gachaSummaryCategory = category; }
    void CategorizeGachaRewards(const GachaEventStatus* event);
    int GetAmoutOfShardToFuseOrRecruit() const;
    int GetCurrentAmoutOfShard() const;
    bool CanFuseOrRecruitByShard() const;

    void LoadItemTextureToImage(const Ref<Image>& image, InventoryItem::PictureCallback done = nullptr, bool disableFadeIn = false) const;
    void OnClickRuneTile(); // both open the details of belts and runes
    void OnClickBeltTile();

    Ptr<InventoryItem> ItemRewarded; // none for an unknown id
    int Amount = 0, Weight = 0, Priority = 0;
    std::string IconPath, nameOverride, iconOverride;
    int countOverride = -1;
    int orderIndex = 0;
    std::string rewardAsString;
    Ptr<RewardEntry> ConvertedToItem; // by the server: a second one into a currency
    Ptr<GachaRewardPoster> rewardPoster;
    std::string wrestlerID;
    Ptr<WrestlerItem> MentorWrestlerItem;
    bool isBonusItem = false;
    std::string itemID;
    int subQuantity = 0;
    Value beltRuneData; // the record, of which belts and runes are made
    bool IsGuaranteedReward = false;
    GachaDisplayTier gachaDisplayTier = GachaDisplayTier::Rarity1;
    std::string ExtraRewardSkinID;
    int ExtraRewardConvertAmount = 0;
    GachaSummaryCategory gachaSummaryCategory = GachaSummaryCategory::NormalReward;

private:
    bool IsPosterFor(PosterUsageType usage) const
    {
        return GetItemType() == InventoryItemType::Poster && ItemRewarded->PosterUsage == usage;
    }
    Ptr<SSGroupData> FindSuperstarGroup() const; // of shards and of second posters
};
