#include "superstars/tooltips/StatTooltips.h"

#include "core/EngineUtils.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Text.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

DESCRIBE(DetailsGemDamageTooltip) { FIELDS(GemValue) }
DESCRIBE(DefenseTooltip) { FIELDS(Numbers) }
DESCRIBE(DetailsGemDefenseTooltip) {}
DESCRIBE(DetailsMoveDefenseTooltip) {}

void DetailsGemDamageTooltip::Populate(Ptr<ScreenInfo> info)
{
    constexpr size_t kGems = 6;
    Open({2}, info->TryGet<bool>("ToolTopDown"));
    const auto values = info->TryGet<List<int>>("GemDamage");
    for (size_t i = 0; i < std::min(values.size(), GemValue.size()); i++)
        Write(GemValue[i], i < kGems ? EngineUtils::FormatTruncateLargeNum(values[i]) : "+" + NumberText(values[i]) + PercentSign());
}

void DefenseTooltip::Show(const ScreenInfo& info, std::string_view key)
{
    Open({4}, info.TryGet<bool>("ToolTipdown"));
    const auto values = info.TryGet<List<float>>(key);
    for (size_t i = 0; i < std::min(values.size(), Numbers.size()); i++) {
        const bool isDodge = i + 1 == Numbers.size(), isShare = isDodge || i % 2 == 1;
        Write(Numbers[i], (isDodge ? "+" : "-") + Fraction(values[i]) + (isShare ? PercentSign() : ""));
    }
}
