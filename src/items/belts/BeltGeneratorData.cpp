#include "items/belts/BeltGeneratorData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "items/belts/BeltRarityData.h"

static constexpr int kFewestRandomGroups = 3;

BATCH_TABLE(7, BeltGeneratorDataManager_R39, "db_BeltGenerator.json", TableFormat::NewJson)
COLUMNS(BeltGeneratorData)
{
    COLUMN("ID", ID)
    COLUMN("NameOverride", mNameOverride)
    COLUMN("Bonus", Bonuses)
    COLUMN("Rarity", Rarities)

    List<std::string> groups; // "Gender:Male,Female"
    COLUMN("Group", groups)
    for (const std::string& group : groups) {
        const List<std::string> parts = Split(group, ':');
        if (parts.size() < 2 || parts[0].empty()) continue;
        List<std::string> alternatives = Split(parts[1], ',');
        std::erase(alternatives, "");
        if (!alternatives.empty()) Groups.Set(parts[0], std::move(alternatives));
    }
}

std::string BeltGeneratorData::Name() const
{
    if (!mNameOverride.empty()) return NameOverride();
    const Ptr<BeltRarityData> rarity = Rarities.size() == 1 ? BeltRarityDataManager_R39::Instance().GetData(Rarities[0]) : nullptr;
    if (!rarity) return ZQXLocalization::Get("!!R39_BELT_DEFAULT_NAME");
    return ZQXLocalization::Fill("!!R39_BELT_NAME", rarity->Name());
}

std::string BeltGeneratorData::NameOverride() const { return ZQXLocalization::Get(mNameOverride); }
std::string BeltGeneratorData::Description() const { return ZQXLocalization::Get("!!R39_BELT_DEFAULT_DESC"); }
std::string BeltGeneratorData::Texture() const { return MiscParams::Instance().BeltDefaultODL; }

bool BeltGeneratorData::isRandomGroups() const
{
    return Groups.Count() >= kFewestRandomGroups && std::ranges::all_of(Groups, [](const auto& group) { return group.value.size() > 1; });
}
