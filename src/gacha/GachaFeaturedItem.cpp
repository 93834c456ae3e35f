#include "gacha/GachaFeaturedItem.h"
#include "battle/rules/BoostData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/InventoryItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

static bool IsBoosted(const WrestlerData& superstar, std::string_view boostType)
{
    const std::optional<List<std::string>> groups = BoostDataManager::Instance().CheckActiveLTBoost(boostType);
    return groups && groups->Contains(superstar.GroupID());
}

static std::string LogoOf(std::string_view eraOrStableID)
{
    const Ptr<EraAndStableData> row = EraAndStableDataManager::Instance().GetData(eraOrStableID);
    return row ? std::string(row->LogoTexture()) : "";
}

// `recruit` is none unless the item is the poster of a superstar.
static GachaFeaturedFeature ReadFeature(std::string_view text, const Ptr<WrestlerData>& recruit)
{
    const List<std::string> parts = Split(text, ':');
    GachaFeaturedFeature feature{.type = Parse(parts[0], FeatureType::MOVE)};
    if (parts.size() < 2) return feature;

    const std::string& value = parts[1];
    switch (feature.type) {
    case FeatureType::MOVE: TryParseNumber(value, feature.move_index); break;
    case FeatureType::TRAINER_SKILL: TryParseNumber(value, feature.trainer_talent); break;
    case FeatureType::GEM: feature.stats_type = Parse(value, feature.stats_type); break;
    case FeatureType::SS_LINK:
        if (recruit && WrestlerLinksDataManager::Instance().IsSSHasLink(recruit->GroupID(), value)) feature.logo_texture = LogoOf(value);
        break;
    case FeatureType::LT_BOOST:
        if (recruit && IsBoosted(*recruit, value)) feature.logo_texture = LogoOf(value);
        break;
    default: break;
    }
    return feature;
}

GachaFeaturedItem::GachaFeaturedItem(std::string_view text)
{
    const List<std::string> parts = Split(text, ',');
    item = New<InventoryItem>(Trim(parts[0]));
    const Ptr<WrestlerData> recruit = item->GetRecruit();
    for (size_t i = 1; i < parts.size(); ++i) feature_list.Add(ReadFeature(parts[i], recruit));
}
