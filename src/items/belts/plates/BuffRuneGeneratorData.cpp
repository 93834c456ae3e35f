#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "items/belts/plates/BuffRuneData_R41.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneSetData.h"

BATCH_TABLE(8, BuffRuneGeneratorDataManager_R39, "db_BuffRuneGenerator.json", TableFormat::NewJson)
COLUMNS(BuffRuneGeneratorData)
{
    COLUMN("ID", ID)
    COLUMN("SlotID", SlotID)
    COLUMN("PriEffID", PrimaryEffects)
    COLUMN("Rarity", Rarities)
    COLUMN("SetID", SetIDs)
    COLUMN("Star", Stars)
}

std::string BuffRuneGeneratorData::Name() const
{
    const std::optional<int> star = Stars.size() == 1 ? std::optional(Stars[0]) : std::nullopt;
    const Ptr<RuneRarityData> rarity = Rarities.size() == 1 ? RuneRarityDataManager_R39::Instance().GetData(Rarities[0]) : nullptr;
    const Ptr<RuneSetData> set = SetIDs.size() == 1 ? RuneSetDataManager_R39::Instance().GetData(SetIDs[0]) : nullptr;
    return BuffRuneData_R41::ComposeName(star, rarity, set);
}

std::string BuffRuneGeneratorData::Description() const { return ZQXLocalization::Get("!!R39_BUFF_RUNE_DEFAULT_DESC"); }
std::string BuffRuneGeneratorData::Texture() const { return MiscParams::Instance().BuffRuneDefaultODL; }

void BuffRuneGeneratorData::LoadTextureToImage(const Ref<Image>& image) const
{
    if (const std::string path = Texture(); !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}
