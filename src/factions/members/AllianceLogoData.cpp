#include "factions/members/AllianceLogoData.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "data/LocalizationData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/CurrencyData.h"

TABLE(AllianceLogoDataManager, "db_AllianceLogos.json", TableFormat::OldJson)
COLUMNS(AllianceLogoData)
{
    COLUMN("Id", ID)
    COLUMN("Index", Index)
    COLUMN("Name", Name)
    COLUMN("Filename", Filename)
    for (const std::string& requirement : Split(record.Text("Requirement"), ';')) { // "Level:5"
        const List<std::string> parts = Split(requirement, ':');
        if (parts.Count() >= 2 && parts[0] == "Level") requirements.Add(ParseNumber<int>(parts[1]));
    }
    const std::string cost = record.Text("Cost"); // "HardCurrency:100"
    if (cost.empty()) return;
    const List<std::string> parts = Split(cost, ':');
    CostCurrency = CurrencyDataManager::Instance().GetData(parts[0]);
    CostAmount = parts.Count() > 1 ? ParseNumber<int>(parts[1]) : 1;
}

bool AllianceLogoData::IsUnlocked() const
{
    const int level = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->Level : 0;
    return requirements.empty() ||
           (AllianceManager::IsInFaction() && std::ranges::all_of(requirements, [&](int needed) { return level >= needed; }));
}

std::string AllianceLogoData::GetRequirements() const
{
    std::string lines;
    for (int level : requirements) lines += ZQXLocalization::Fill("!!R23_FACTION_LOGO_REQUIREMENT_LEVEL_DESC", level) + "\n";
    return lines;
}

// ---- From a symbol to its picture

Ptr<AllianceLogoData> AllianceLogoDataManager::GetAllianceLogoData(std::string_view symbol) const
{
    const std::string key = LocalizationDataManager::Instance().GetKeyFromID(symbol);
    const auto isMeant = [&](std::string_view name) { return name == symbol || name == key; };
    const Ptr<AllianceLogoData> row = Find([&](const AllianceLogoData& logo) { return isMeant(logo.Name); });
    return row ? row : Find([&](const AllianceLogoData& logo) { return isMeant(ZQXLocalization::Get(logo.Name)); });
}

void AllianceLogoDataManager::LoadLogoIconFromODL(const std::string& symbol, const Ref<Image>& image)
{
    const Ptr<AllianceLogoData> row = Instance().GetAllianceLogoData(symbol);
    if (row && image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->Filename, image);
}

Ptr<Sprite> AllianceLogoDataManager::GetSprite(const Ptr<AllianceLogoData>& row)
{
    constexpr int kDefault = 0;
    const Ptr<AllianceLogoData> shown = row ? row : Instance().GetData(kDefault);
    return shown ? ZQXResourceManager::LoadResource<Sprite>(shown->Filename) : nullptr;
}
Ptr<Sprite> AllianceLogoDataManager::GetSprite(std::string_view symbol) { return GetSprite(Instance().GetAllianceLogoData(symbol)); }
Ptr<Sprite> AllianceLogoDataManager::GetSprite(int position) { return GetSprite(Instance().GetData(position)); }
Ptr<Sprite> AllianceLogoDataManager::GetSpriteFromID(std::string_view id) { return GetSprite(Instance().GetData(id)); }

Ptr<Sprite> AllianceLogoDataManager::GetSelfSprite()
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const std::string symbol = factions && factions->PlayerAlliance ? factions->PlayerAlliance->Symbol : "";
    return symbol.empty() ? nullptr : GetSprite(symbol);
}
