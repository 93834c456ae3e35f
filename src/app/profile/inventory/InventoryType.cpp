#include "app/profile/inventory/InventoryType.h"

#include "core/ZQXLocalization.h"

std::string GetInventoryTypeText(InventoryType type)
{
    constexpr std::string_view keys[] = {"!!GEM_LOOT", "!!POSTERS", "!!CONSUMABLES", "!!R35_STAR_FILL_DROPDOWN_TEXT", "!!TOKENS"};
    return size_t(type) < std::size(keys) ? ZQXLocalization::Get(keys[size_t(type)]) : std::string();
}
