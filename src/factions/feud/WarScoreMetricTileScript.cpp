#include "factions/feud/WarScoreMetricTileScript.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(WarScoreMetricTileScript) { FIELDS(metricLabel, metricValue) }

void WarScoreMetricTileScript::Populate(const std::string& label, int amount, bool isHighlighted)
{
    constexpr Color kYellow = {1, 0.92f, 0.016f, 1};
    Write(metricLabel, ZQXLocalization::Get(label) + ":");
    Write(metricValue, Grouped(amount));
    for (const Ref<Text>& text : {metricLabel, metricValue})
        if (text && isHighlighted) text->SetColor(kYellow);
}
