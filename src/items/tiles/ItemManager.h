#pragma once
#include "app/profile/inventory/CurrencyTileScript.h"
#include "core/Singleton.h"
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "superstars/tiles/PosterTileScript.h"

class Image;
class InventoryItem;
class MailRewardRewardItemTileScript;
class RewardEntry;
class Texture;

// Finds the tile that suits a reward, and fills it.
class ItemManager : public Singleton<ItemManager> {
    COMPONENT(ItemManager, Singleton<ItemManager>)
public:
    static constexpr std::string_view POSTER_TILE_PREFAB_PATH = "Prefabs/UI_All_Poster_Tile";
    static constexpr std::string_view TOKEN_TILE_PREFAB_PATH = "Prefabs/UI_All_Token_Tile";
    static constexpr std::string_view CURRENCY_TILE_PREFAB_PATH = "Prefabs/UI_FrontEnd_Currency_Tile";
    static constexpr std::string_view SKIN_TILE_PREFAB_PATH = "Prefabs/UI_All_Skin_Tile";
    static constexpr std::string_view RUNE_TILE_PREFAB_PATH = "R39/Prefabs/Rune/RuneTile_R39";
    static constexpr std::string_view BELT_TILE_PREFAB_PATH = "R39/Prefabs/Belt/BeltItemTile_R39";

    struct Options {
        PosterTileMode posterMode = PosterTileMode::DisplayOnly;
        CurrencyTileScript::TileMode currencyMode = CurrencyTileScript::TileMode::WithAmount;
        bool isGachaReveal = false;  // taps do nothing
        bool showsItemPopup = false; // taps explain the item, even in a reveal
        bool explainsBeltsAndRunes = false;
    };

    // The templates of the tiles, each loaded when it is first needed.
    Ref<SceneObject> PosterTilePrefab() { return LoadOnce(_posterTilePrefab, POSTER_TILE_PREFAB_PATH); }
    Ref<SceneObject> TokenTilePrefab() { return LoadOnce(_tokenTilePrefab, TOKEN_TILE_PREFAB_PATH); }
    Ref<SceneObject> CurrencyTilePrefab() { return LoadOnce(_currencyTilePrefab, CURRENCY_TILE_PREFAB_PATH); }
    Ref<SceneObject> SkinTilePrefab() { return LoadOnce(_skinTilePrefab, SKIN_TILE_PREFAB_PATH); }
    Ref<SceneObject> RuneTilePrefab() { return LoadOnce(_runeTilePrefab, RUNE_TILE_PREFAB_PATH); }
    Ref<SceneObject> BeltTilePrefab() { return LoadOnce(_beltTilePrefab, BELT_TILE_PREFAB_PATH); }

    // A tile below the parent; none for kinds without one.
    Ref<SceneObject> PopulateItemPanel(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, const Options& options);
    Ref<SceneObject> PopulateRewardForDailyMission(
        const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isDailyMissionAll, const Options& options);
    Ref<SceneObject> PopulateRewardForMonthlyCalendar(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isBonus);

    // The picture of a reward text such as "SoftCurrency:500"; answers the amount.
    static int LoadItemSpriteToImage(const Ref<Image>& image, std::string_view reward, Callback<const Ptr<Texture>&> done = nullptr);
    static void LoadRewardIcon(const Ref<Image>& image, const RewardEntry& reward);
    // Fills the tile of a mail from a reward text, or from the record of a belt or rune.
    static void SetRewardIconTexture(
        const Ref<SceneObject>& tile, std::string reward, bool isFactionLevelUp, float beltScale, float runeScale);
    static void PopulateBeltRuneReward(MailRewardRewardItemTileScript& tile, const Value& record, float beltScale, float runeScale);

private:
    static Ref<SceneObject> LoadOnce(Ref<SceneObject>& kept, std::string_view path);
    Ref<SceneObject> MakeSkinTile(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, const Options& options);
    Ref<SceneObject> MakeBeltTile(const Ref<SceneObject>& parent, const InventoryItem& item, Callback<> onTap);
    Ref<SceneObject> MakeRuneTile(const Ref<SceneObject>& parent, const InventoryItem& item, Callback<> onTap);
    Ref<SceneObject> MakeMissionTile(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, float scale, const Options& options);

    Ref<SceneObject> _posterTilePrefab, _tokenTilePrefab, _currencyTilePrefab, _skinTilePrefab, _runeTilePrefab, _beltTilePrefab;
};
