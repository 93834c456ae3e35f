#include "factions/boss/PostMatchAccolade.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"

static std::string TextOf(int title, std::string_view kind)
{
    const auto type = PlayerAccoladeInfo::AccoladeType(title);
    return IsDefined(type) ? ZQXLocalization::Get("!!R55_ACCOLADE_" + std::string(kind) + ToUpper(NameOf(type))) : std::string();
}

std::string PlayerAccoladeInfo::GetTitleDescription() const { return TextOf(title, ""); }
std::string PlayerAccoladeInfo::GetTitleTooltip() const { return TextOf(title, "TOOLTIP_"); }
