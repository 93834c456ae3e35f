#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

class BadgeData;
class BeltGeneratorData;
class BeltItem_R39;
class BuffRuneGeneratorData;
class GachaRewardPoster;
class Image;
class RuneData;
class RuneItem_R39;
class ShardData;
class Texture;
class TokenData;
enum class CurrencyCategoryEnum : int;

// Any one thing that a player can own, or that stands for something random of a kind.
class InventoryItem {
public:
    using PictureCallback = Callback<const Ptr<Texture>&>;

    InventoryItem() = default;
    // A poster, token, currency, skin or shard, looked for in this order; empty for any other id.
    explicit InventoryItem(std::string_view id);
    explicit InventoryItem(Ptr<PosterData> poster) { Fill(std::move(poster)); }
    explicit InventoryItem(Ptr<TokenData> token) { Fill(std::move(token)); }
    InventoryItem(Ptr<BadgeData> badge, int dropLevel) { Fill(std::move(badge), dropLevel); }
    explicit InventoryItem(Ptr<CurrencyData> currency) { Fill(std::move(currency)); }
    explicit InventoryItem(Ptr<SkinData> skin) { Fill(std::move(skin)); }
    explicit InventoryItem(Ptr<ShardData> shard) { Fill(std::move(shard)); }
    explicit InventoryItem(Ptr<BeltGeneratorData> generator) { Fill(std::move(generator)); }
    explicit InventoryItem(Ptr<BuffRuneGeneratorData> generator) { Fill(std::move(generator)); }
    explicit InventoryItem(Ptr<::RuneData> generator) { Fill(std::move(generator)); }
    explicit InventoryItem(Ptr<BeltItem_R39> belt) { Fill(std::move(belt)); }
    explicit InventoryItem(Ptr<RuneItem_R39> rune) { Fill(std::move(rune)); }

    // What stands for a random belt, buff rune or skill rune; none for any other id.
    static Ptr<InventoryItem> FindGenerator(std::string_view id);

    void Fill(Ptr<PosterData> poster);
    void Fill(Ptr<TokenData> token);
    void Fill(Ptr<BadgeData> badge, int dropLevel);
    void Fill(Ptr<CurrencyData> currency);
    void Fill(Ptr<SkinData> skin);
    void Fill(Ptr<ShardData> shard);
    void Fill(Ptr<BeltGeneratorData> generator);
    void Fill(Ptr<BuffRuneGeneratorData> generator);
    void Fill(Ptr<::RuneData> generator);
    void Fill(Ptr<BeltItem_R39> belt);
    void Fill(Ptr<RuneItem_R39> rune);
    void Clear();

    std::string GetItemID() const;
    std::string GetItemIDForBattleRewardTracking() const;
    std::string GetItemName() const;
    std::string GetItemDescription() const; // a text or a text key, by the kind
    std::string GetItemTexturePath() const;
    bool IsCurrencyCategory(CurrencyCategoryEnum category) const;
    Ptr<WrestlerData> GetRecruit() const; // none unless it is the poster of a superstar
    int Tier() const;                     // of that superstar, else -1
    bool IsBeltRuneGenerator() const;
    bool IsGrabbag() const;
    bool Equals(const InventoryItem& other) const; // stands for the same object; two of one currency or skin do not
    // Only the last picture asked for appears. Calls back also without one.
    void LoadItemTextureToImage(const Ref<Image>& image, PictureCallback done = nullptr, bool disableFadeIn = false) const;

    // Only what belongs to the type counts.
    InventoryItemType ItemType = InventoryItemType::Empty;
    Ptr<BadgeItem> Badge;
    Ptr<PosterData> Poster;
    Ptr<TokenData> Token;
    Ptr<CurrencyData> Currency;
    Ptr<SkinData> Skin;
    Ptr<ShardData> Shard;
    Ptr<BeltGeneratorData> BeltGenerator;
    Ptr<BuffRuneGeneratorData> BuffRuneGenerator;
    Ptr<BeltItem_R39> BeltData;
    Ptr<RuneItem_R39> RuneData;
    Ptr<::RuneData> SkillRuneGenerator;

    bool FirstTimeCollected = false;
    int Rarity = 0;
    PosterUsageType PosterUsage = PosterUsageType::New;
    int Balance = 0; // of the player, after the reward
    Ptr<GachaRewardPoster> RewardPoster;

private:
    template <class T>
    void FillAs(InventoryItemType type, Ptr<T> InventoryItem::* field, Ptr<T> what);
    struct Answers;
    Answers Describe() const;
};
