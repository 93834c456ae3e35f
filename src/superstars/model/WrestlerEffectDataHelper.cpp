/*
 * Turns the short text of one belt or rune effect into fields and joins them again in the same
 * order, the source deciding which fields take part.
 */
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

WrestlerEffectDataHelper::WrestlerEffectDataHelper(std::string_view text, EffectSource source) : source(source)
{
    // These two ids are kept whole, so a colon inside one does not cut it.
    if (source == EffectSource::BeltBonus || source == EffectSource::SkillRune) {
        effectID = text;
        return;
    }
    List<std::string> pieces = Split(text, ':');
    effectID = pieces[0];
    auto read = [&](int place, auto& number) {
        if (place < pieces.Count()) TryParseNumber(pieces[size_t(place)], number); // 0 when it is none
    };
    switch (source) {
    case EffectSource::RuneSet:
        // A set named without a count counts once: "set" gives 1, "set:2" gives 2.
        value = 1;
        read(1, value);
        break;
    case EffectSource::BuffRunePrimary:
        read(1, runeStar);
        read(2, runeLevel);
        break;
    case EffectSource::BuffRuneSecondary: read(1, value); break;
    default: break;
    }
}

std::string WrestlerEffectDataHelper::ToString()
{
    if (source == EffectSource::RuneSet && value == 0) value = 1;
    switch (source) {
    case EffectSource::BeltBonus:
    case EffectSource::SkillRune: return effectID;
    // Star before level, the order in which the constructor reads them.
    case EffectSource::BuffRunePrimary: return effectID + ":" + NumberText(runeStar) + ":" + NumberText(runeLevel);
    case EffectSource::RuneSet:
    case EffectSource::BuffRuneSecondary: return effectID + ":" + NumberText(value);
    }
    return {};
}
