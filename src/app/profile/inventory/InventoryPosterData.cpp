#include "app/profile/inventory/InventoryPosterData.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "core/ZQXLocalization.h"
#include "superstars/PosterData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"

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
    if (!m_name) m_name = wrestler ? wrestler->Form->Name() : poster ? ZQXLocalization::Get(poster->Name()) : std::string();
    return *m_name;
}
GemType InventoryPosterData::abilityColor() const { return poster ? poster->AbilityColor() : GemType::None; }
int InventoryPosterData::rarity() const { return poster ? poster->Rarity() : wrestler ? wrestler->Form->Rarity() : 0; }
std::string InventoryPosterData::id() const { return poster ? std::string(poster->ID) : wrestler ? std::string(wrestler->Form->ID) : std::string(); }
