#include "battle/rules/GemNames.h"

SCGParameters GetParamDefineSCG(std::string_view triggerScript)
{
    struct Row {
        std::string_view script;
        SCGParameters parameters;
    };
    constexpr SCGParameters plain{"TriggerMinVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal4"};
    constexpr SCGParameters filtered{"TriggerMaxVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal6"};
    constexpr SCGParameters area{"TriggerMinVal3", "TriggerMinVal4", "TriggerMaxVal4", "TriggerMinVal5"};
    static constexpr Row rows[] = {
        {"ModifyRandomGems", {"TriggerMinVal2", "TriggerMinVal3", "TriggerMaxVal3", "TriggerMinVal6"}},
        {"ModifyRandomGemsByColor", filtered},
        {"ModifyRandomGemsByModifier", filtered},
        {"ChooseGemsAndModify", plain},
        {"ChooseRowAndModify", plain},
        {"ChooseColumnAndModify", plain},
        {"ModifyAllGemsOfColor", plain},
        {"ModifyAllGemsByModifier", plain},
        {"ModifyRowIndex", plain},
        {"ModifyColumnIndex", plain},
        {"ModifyBottomRows", plain},
        {"ChooseGemsByColorAndModify", plain},
        {"ChooseAreaAndModify", area},
        {"ModifyRandomArea", area},
    };
    for (const Row& row : rows)
        if (row.script == triggerScript) return row.parameters;
    return {};
}
