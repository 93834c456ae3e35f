#pragma once
#include "battle/rules/GemTypes.h"
#include <string>
#include <variant>

// The scripts that a super-countdown gem runs: each turn, and when its count ends.
struct SuperCountdownParameter {
    std::string onTurnTriggerScript, endTurnTriggerScript;
    bool operator==(const SuperCountdownParameter&) const = default;
};

// A parameter of a move, script or gem: tables give a number, a name or a text in the same column.
using ParamValue = std::variant<std::monostate, bool, int, float, GemType, GemModifier, AffectedPlayer, GemSelectionType,
    SuperCountdownParameter, std::string>;

// Tried in the order of the kinds: a whole number, then the exact name of a gem type, modifier, affected player or selection; else the
// text.
ParamValue ParseParam(std::string_view text);

// The number behind a number or a name; none for texts.
std::optional<int> NumberOf(const ParamValue& value);
// As plain text: numbers in figures, names as they are called.
std::string TextOf(const ParamValue& value);

// At a growth from 0 to 1. Only the gained part is cut to a whole number.
int Grow(int lowest, int highest, float growth);

// A parameter of a move at its lowest and at its highest level.
class MinMaxVal {
public:
    MinMaxVal() = default;
    MinMaxVal(ParamValue lowest, ParamValue highest);

    // 0 for whatever is no whole number.
    int Min() const { return m_min; }
    int Max() const { return m_max; }
    const ParamValue& MinVal() const { return m_minVal; }
    const ParamValue& MaxVal() const { return m_maxVal; }
    int At(float growth) const { return Grow(m_min, m_max, growth); }

private:
    int m_min = 0, m_max = 0;
    ParamValue m_minVal, m_maxVal;
};
