#include "items/tiles/ItemManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/mail/MailRewardRewardItemTileScript.h"
#include "events/missions/CurrencyTileDailyMissionScript.h"
#include "events/missions/PosterTileDailyMissionScript.h"
#include "events/missions/TokenTileDailyMissionScript.h"
#include "items/AsReceived.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/tiles/SkinTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(ItemManager)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

// ---- Tiles

template <class T>
static Ref<T> Make(const Ref<SceneObject>& parent, const Ref<SceneObject>& prefab)
{
    return prefab ? Instantiate(prefab, parent)->GetComponent<T>() : nullptr;
}

static void Scale(const Component& tile, Vector3 scale) { tile.GetTransform().SetLocalScale(scale); }

static bool TapExplains(const ItemManager::Options& options) { return !options.isGachaReveal || options.showsItemPopup; }

Ref<SceneObject> ItemManager::LoadOnce(Ref<SceneObject>& kept, std::string_view path)
{
    if (!kept) kept = ZQXResourceManager::LoadTemplate(std::string(path));
    return kept;
}

Ref<SceneObject> ItemManager::MakeSkinTile(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, const Options& options)
{
    const Ref<SkinTileScript> tile = Make<SkinTileScript>(parent, SkinTilePrefab());
    if (!tile) return nullptr;
    tile->Populate(reward);
    if (TapExplains(options)) tile->OnClickCallback = Bind(tile.get(), &SkinTileScript::ShowItemPopup);
    return &tile->GetObject();
}

Ref<SceneObject> ItemManager::MakeBeltTile(const Ref<SceneObject>& parent, const InventoryItem& item, Callback<> onTap)
{
    const Ref<BeltItemDisplayController_R39> tile = Make<BeltItemDisplayController_R39>(parent, BeltTilePrefab());
    if (!tile) return nullptr;
    if (item.ItemType == InventoryItemType::BeltGen) {
        tile->PopulateGenerator(item.BeltGenerator, nullptr);
    } else {
        Scale(*tile, {0.6f, 0.6f, 1});
        tile->Populate(item.BeltData, onTap);
    }
    return &tile->GetObject();
}

Ref<SceneObject> ItemManager::MakeRuneTile(const Ref<SceneObject>& parent, const InventoryItem& item, Callback<> onTap)
{
    const Ref<RuneTileScript_R39> tile = Make<RuneTileScript_R39>(parent, RuneTilePrefab());
    if (!tile) return nullptr;
    Scale(*tile, {0.7f, 0.7f, 1});
    if (item.ItemType == InventoryItemType::BuffRuneGen) tile->PopulateGenerator(item.BuffRuneGenerator, nullptr);
    else if (item.ItemType == InventoryItemType::SkillRuneGen) tile->Populate(item.SkillRuneGenerator, nullptr);
    else tile->Populate(item.RuneData, onTap);
    return &tile->GetObject();
}

Ref<SceneObject> ItemManager::PopulateItemPanel(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, const Options& options)
{
    if (!reward || !reward->ItemRewarded) return nullptr;
    const InventoryItem& item = *reward->ItemRewarded;
    Callback<> explain;
    if (options.explainsBeltsAndRunes) explain = [reward] { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward); };
    switch (item.ItemType) {
    case InventoryItemType::Poster:
    case InventoryItemType::Shard: {
        const Ref<PosterTileScript> tile = Make<PosterTileScript>(parent, PosterTilePrefab());
        if (!tile) return nullptr;
        tile->TileMode = options.posterMode;
        if (item.ItemType == InventoryItemType::Poster) tile->Populate(reward);
        else tile->PopulateShard(reward, false);
        return &tile->GetObject();
    }
    case InventoryItemType::Token: {
        const Ref<TokenTileScript> tile = Make<TokenTileScript>(parent, TokenTilePrefab());
        if (!tile) return nullptr;
        tile->Populate(item.Token, reward->Amount);
        if (options.isGachaReveal) tile->OnClickCallback = nullptr;
        if (options.showsItemPopup) tile->OnClickCallback = Bind(tile.get(), &TokenTileScript::ShowItemPopup);
        return &tile->GetObject();
    }
    case InventoryItemType::Currency: {
        const Ref<CurrencyTileScript> tile = Make<CurrencyTileScript>(parent, CurrencyTilePrefab());
        if (!tile) return nullptr;
        tile->mode = options.currencyMode;
        tile->Populate(reward);
        if (options.isGachaReveal) tile->OnClickCallback = nullptr;
        if (options.showsItemPopup) tile->OnClickCallback = Bind(tile.get(), &CurrencyTileScript::OnClickDefault);
        return &tile->GetObject();
    }
    case InventoryItemType::Skin: return MakeSkinTile(parent, reward, options);
    case InventoryItemType::BeltGen:
    case InventoryItemType::BeltItem: return MakeBeltTile(parent, item, explain);
    case InventoryItemType::BuffRuneGen:
    case InventoryItemType::SkillRuneGen:
    case InventoryItemType::RuneItem: return MakeRuneTile(parent, item, explain);
    default: return nullptr;
    }
}

// ---- Tiles of daily missions and of the calendar

// A scale of 1 leaves the tile as its template has it.
template <class T>
static Ref<T> MakeScaled(const Ref<SceneObject>& parent, const std::string& shortName, float scale)
{
    const Ref<T> tile = Make<T>(parent, UITemplates::GetPrefab(shortName));
    if (tile && scale != 1) Scale(*tile, {scale, scale, scale});
    return tile;
}

Ref<SceneObject> ItemManager::MakeMissionTile(
    const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, float scale, const Options& options)
{
    const InventoryItem& item = *reward->ItemRewarded;
    switch (item.ItemType) {
    case InventoryItemType::Poster:
    case InventoryItemType::Shard: {
        const bool isShard = item.ItemType == InventoryItemType::Shard;
        const auto tile = MakeScaled<PosterTileDailyMissionScript>(parent, "frontEnd_poster_tile_daily_mission", scale);
        if (!tile) return nullptr;
        if (isShard) tile->PopulateShard(reward);
        else tile->Populate(reward);
        return &tile->GetObject();
    }
    case InventoryItemType::Token: {
        const auto tile = MakeScaled<TokenTileDailyMissionScript>(parent, "frontEnd_token_tile_daily_mission", scale);
        if (!tile) return nullptr;
        tile->Populate(item.Token, reward->Amount);
        tile->OnClickCallback = Bind(tile.get(), &TokenTileDailyMissionScript::ShowItemPopup);
        return &tile->GetObject();
    }
    case InventoryItemType::Currency: {
        const auto tile = MakeScaled<CurrencyTileDailyMissionScript>(parent, "frontEnd_currency_tile_daily_mission", scale);
        if (!tile) return nullptr;
        tile->Populate(reward);
        if (TapExplains(options)) tile->OnClickCallback = Bind(tile.get(), &CurrencyTileDailyMissionScript::OnClickDefault);
        else tile->OnClickCallback = nullptr;
        return &tile->GetObject();
    }
    case InventoryItemType::BeltGen:
    case InventoryItemType::BuffRuneGen:
    case InventoryItemType::SkillRuneGen: {
        const auto tile = MakeScaled<CurrencyTileDailyMissionScript>(parent, "frontEnd_currency_tile_daily_mission", scale);
        if (!tile) return nullptr;
        tile->Populate(reward);
        tile->OnClickCallback = nullptr;
        if (TapExplains(options)) tile->OnClickCallback = [reward](auto) { BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(reward); };
        return &tile->GetObject();
    }
    default: LogWarning("No tile shows a reward of the kind " + std::string(NameOf(item.ItemType))); return nullptr;
    }
}

Ref<SceneObject> ItemManager::PopulateRewardForDailyMission(
    const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isDailyMissionAll, const Options& options)
{
    constexpr float kForAllMissions = 1.5f;
    if (!reward || !reward->ItemRewarded) return nullptr;
    if (reward->ItemRewarded->Skin) return MakeSkinTile(parent, reward, options);
    return MakeMissionTile(parent, reward, isDailyMissionAll ? kForAllMissions : 1, options);
}

Ref<SceneObject> ItemManager::PopulateRewardForMonthlyCalendar(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isBonus)
{
    constexpr float kForBonus = 1.3f;
    if (!reward || !reward->ItemRewarded) return nullptr;
    if (!reward->ItemRewarded->Skin) return MakeMissionTile(parent, reward, isBonus ? kForBonus : 1, Options());
    const Ref<SceneObject> skin = MakeSkinTile(parent, reward, Options());
    if (skin && isBonus) skin->GetTransform().SetLocalScale(Vector3(1, 1, 1) * kForBonus);
    return skin;
}

// ---- Pictures

void ItemManager::LoadRewardIcon(const Ref<Image>& image, const RewardEntry& reward)
{
    const Ptr<InventoryItem>& item = reward.ItemRewarded;
    if (!image || !item) return;
    if (const std::string path = item->GetItemTexturePath(); !path.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

int ItemManager::LoadItemSpriteToImage(const Ref<Image>& image, std::string_view text, Callback<const Ptr<Texture>&> done)
{
    const RewardEntry reward(text);
    const std::string path = reward.ItemRewarded ? reward.ItemRewarded->GetItemTexturePath() : "";
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, std::move(done));
    return reward.Amount;
}

// ---- Mails

void ItemManager::PopulateBeltRuneReward(MailRewardRewardItemTileScript& tile, const Value& record, float beltScale, float runeScale)
{
    Write(tile.Amount, "");
    Write(tile.TPValue, "");
    tile.PopulateBeltRuneItem(record, beltScale, runeScale);
}

// In the mail about a faction's new level, everything but upgrade tokens is tagged as an item of the faction's store.
static void PlaceFactionReward(MailRewardRewardItemTileScript& tile, const Ptr<Texture>& texture)
{
    if (!tile.ItemImage) return; // the tile has gone meanwhile
    const std::string name = texture ? texture->GetName() : "";
    const bool isBag = name.find("UI_Currency_Grabbag") != name.npos;
    tile.ItemImage->GetTransform().SetLocalPosition(isBag ? Vector3(0.5f, -6) : Vector3(0.5f, 3.5f));
    tile.ItemImage->GetTransform().SetLocalScale(isBag ? Vector3(0.65f, 0.64f, 1) : Vector3(1, 1, 1));
    for (std::string_view token : {"FactionUpgradeToken_Common", "FactionUpgradeToken_Rare", "FactionUpgradeToken_Epic"})
        if (name.find(token) != name.npos) return;
    tile.ShowSwagStoreTag();
}

void ItemManager::SetRewardIconTexture(
    const Ref<SceneObject>& object, std::string reward, bool isFactionLevelUp, float beltScale, float runeScale)
{
    const Ref<MailRewardRewardItemTileScript> tile = object ? object->GetComponent<MailRewardRewardItemTileScript>() : nullptr;
    if (!tile) return;
    tile->RewardType = MailRewardRewardItemTileScript::ClaimableRewardType::Normal;
    if (Value record; Json::TryParse(reward, record) && record.IsMap()) {
        PopulateBeltRuneReward(*tile, record, beltScale, runeScale);
        return;
    }

    const List<std::string> parts = Split(reward, ':');
    const std::string& id = parts[0];
    const auto belt = BeltGeneratorDataManager_R39::Instance().GetData(id);
    const auto buffRune = BuffRuneGeneratorDataManager_R39::Instance().GetData(id);
    const auto rune = RuneDataManager_R39::Instance().GetData(id);
    if (belt || buffRune || rune) {
        int amount = 0;
        if (parts.size() > 1) TryParseNumber(parts[1], amount);
        Write(tile->Amount, Grouped(amount));
        Write(tile->TPValue, "");
        tile->PopulateBeltRuneItem(belt, buffRune, rune, beltScale);
        return;
    }
    if (id == "XP") reward = ReplaceAll(reward, "XP", "PlayerRankXP");
    else if (id == "ELO") reward = ReplaceAll(reward, "ELO", "PVPRankPoint");

    const Ptr<RewardEntry> entry = AsReceived(New<RewardEntry>(reward));
    if (entry->IsShard()) reward = entry->itemID + ":" + std::to_string(entry->Amount);
    const Callback<const Ptr<Texture>&> arrived =
        Bind(tile.get(), [](MailRewardRewardItemTileScript& self, const Ptr<Texture>& texture) { PlaceFactionReward(self, texture); });
    const int amount = LoadItemSpriteToImage(tile->ItemImage, reward, isFactionLevelUp ? arrived : nullptr);
    Write(tile->Amount, Grouped(amount));
    Switch(tile->TPValue, false);
    Switch(tile->RarityParent, false);
    Switch(tile->shardFrame, false);

    if (!entry->ItemRewarded) return;
    tile->Reward = entry;
    const InventoryItem& item = *entry->ItemRewarded;
    if (entry->IsSSPoster()) {
        Switch(tile->RarityParent, true);
        WrestlerTileScript::SetPosterStars(
            *item.Poster, item.Poster->Rarity(), tile->RarityStars, tile->NewRarityStar, tile->TxtNewRarityStar);
    } else if (entry->IsTPPoster() && tile->TPValue) {
        tile->TPValue->SetText(Grouped(item.Poster->TrainingPoint()));
        tile->TPValue->GetObject().SetActive(true);
    } else if (item.Skin) {
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(item.Skin->SkinVisual()->SkinIcon(), tile->ItemImage);
        Write(tile->Amount, "");
    }
    Switch(tile->shardFrame, entry->IsShard());
}
