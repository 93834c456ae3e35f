#include "app/profile/inventory/InventoryPosterData.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "core/ZQXLocalization.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"

List<Ptr<InventoryPosterData>> InventoryPosterData::GetAvailablePosters()
{
    LKResourceData& owned = PlayerInfoScript::Resources();
    List<Ptr<InventoryPosterData>> all;
    for (const Ptr<WrestlerItem>& superstar : owned.Wrestlers) {
        const Ptr<PosterData> poster = superstar->CanFuse() ? superstar->GetFusePoster() : nullptr;
        if (!poster) continue;
        auto entry = New<InventoryPosterData>();
        entry->poster = poster;
        entry->wrestler = superstar;
        entry->isFuse = true;
        all.Add(entry);
    }
    for (GemType color : {GemType::Black, GemType::Red, GemType::Blue, GemType::Yellow, GemType::Green, GemType::Purple}) {
        const int points = owned.GetColorTP(color);
        const Ptr<PosterData> poster = points > 0 ? PosterDataManager::Instance().GetColorPoster(color) : nullptr;
        if (!poster) continue;
        auto entry = New<InventoryPosterData>();
        entry->poster = poster;
        entry->tp = points;
        all.Add(entry);
    }
    return all;
}

const std::string& InventoryPosterData::name() const
{
    if (m_name) return *m_name;
    if (wrestler) return m_name.emplace(wrestler->Form->Name());
    return m_name.emplace(poster ? ZQXLocalization::Get(poster->Name()) : "");
}

GemType InventoryPosterData::abilityColor() const { return poster ? poster->AbilityColor() : GemType::None; }

int InventoryPosterData::rarity() const
{
    if (poster) return poster->Rarity();
    return wrestler ? wrestler->Form->Rarity() : 0;
}

std::string InventoryPosterData::id() const
{
    if (poster) return std::string(poster->ID);
    return wrestler ? std::string(wrestler->Form->ID) : "";
}
