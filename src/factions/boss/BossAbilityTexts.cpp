// BossTriggerScriptData in words.
#include "battle/rules/ConsumableData.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "factions/boss/BossAbilityData.h"
#include "superstars/model/AbilityItem.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

// They do what a prop of the boss's own says.
struct BossTriggerScriptData::Gems {
    GemModifier modifier = GemModifier::None;
    Ptr<AbilityItem> move;
    Ptr<TriggerScriptData> script; // none for gems without values

    // What else happens, as another script tells it.
    std::string Describe(const ParamValue& scriptId) const
    {
        const Ptr<TriggerScriptData> other = BossModGemAbilityTSDataManager::Instance().GetData(TextOf(scriptId));
        if (!other || !move) return {};
        AbilityPreviewState state{};
        return move->ReplaceTokens(other->Description(), {.upColor = "@white", .downColor = "@white", .script = other}, state);
    }
};

bool BossTriggerScriptData::IsModGemSupported(GemModifier modifier)
{
    using enum GemModifier;
    for (const GemModifier one : {Immobile, Silenced, Injured, Block, Countdown, Trap, HealthSteal, Heal, Freeze})
        if (one == modifier) return true;
    return modifier >= SnowfallNull && modifier <= SuperCountdown;
}

BossTriggerScriptData::Gems BossTriggerScriptData::FindGems() const
{
    if (ScriptType != BossScriptType::ModGemsAllGemBoards) return {};
    Gems gems{.modifier = Parse(m_texts[2], GemModifier::None)};
    const Ptr<ConsumableData> prop = IsModGemSupported(gems.modifier) ? BossModGemsDataManager::Instance().GetData(m_texts[3]) : nullptr;
    if (!prop) return gems;
    prop->OverrideConsumableAbility();
    if (const Ptr<ConsumableAbilityData> row = prop->ConsumableAbility()) {
        gems.move = New<AbilityItem>(row, /*passive=*/false, /*consumable=*/true);
        gems.script = row->triggerScriptData();
    }
    return gems;
}

std::string BossTriggerScriptData::ValueOf(int place, const Gems& gems) const
{
    using enum GemModifier;
    if (place <= 2) return m_flags[place - 1] ? "True" : "False";
    if (place == 3) return std::to_string(m_turns);
    if (place == 4) return std::to_string(ScriptType == BossScriptType::Shield && m_amount < 1 ? kNoLimit : m_amount);
    const std::string& text = m_texts[place - 5];
    if (place == 6) return text == "Percentage" ? PercentSign() : text == "Flat" ? "" : text;
    if (place == 5 || place == 7) {
        if (text.find("All Colors") != text.npos) return ZQXLocalization::Get("!!R46_GEM_ALL");
        return text.empty() ? "" : AbilityItem::R26ConvertToString(AbilityData::ParseValData(text)); // a gem, a modifier or a number
    }
    if (!gems.script) return text;
    const MinMaxVal &third = gems.script->TriggerVal3(), &fourth = gems.script->TriggerVal4();
    switch (gems.modifier) {
    case Block:
    case HealthSteal:
    case Heal: return place == 8 ? std::to_string(third.Min()) : text;
    case Countdown: return place == 8 ? std::to_string(third.Min()) : place == 9 ? gems.Describe(third.MaxVal()) : text;
    case Trap: return place == 8 ? gems.Describe(third.MaxVal()) : place == 9 ? gems.Describe(third.MinVal()) : text;
    case SuperCountdown: return place == 8 ? std::to_string(third.Min()) : gems.Describe(place == 9 ? fourth.MinVal() : third.MaxVal());
    default: return text;
    }
}

std::string BossTriggerScriptData::Description() const
{
    using enum BossScriptType;
    constexpr int kValues = 10;
    const bool isTurns = ScriptType == DealDamageBasedOnTurns;
    const bool isPercent = ScriptType == DebuffsStatsTargetedGem || ScriptType == SlowBossbreakerTimer;
    const Gems gems = FindGems();
    std::string text = ZQXLocalization::Get(m_description);
    text = ReplaceAll(text, "<param1>", Grouped(int64_t(Boosted(m_damage))));
    text = ReplaceAll(
        text, "<param2>", Grouped(int64_t(isTurns ? Boosted(ExtraOfTurns()) : m_extraDamage)) + (isPercent ? PercentSign() : ""));
    for (int place = kValues; place > 0; --place) text = ReplaceAll(text, Format("<descval{0}>", place), ValueOf(place, gems));
    const std::string modifier = NameOf(gems.modifier);
    if (gems.script && (modifier.find("Snowfall") != modifier.npos || modifier.find("Smoke") != modifier.npos))
        text = ReplaceAll(text, "<GemDisplayName>", gems.script->GetSnowfallTargetGemName());
    return text;
}
