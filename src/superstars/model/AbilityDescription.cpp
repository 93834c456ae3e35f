#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"

#include <cmath>

// Descriptions of moves: texts by designers with tokens in angle brackets, which become values, names and colour tags.

namespace {

constexpr int kValues = TriggerScriptData::kValues;
constexpr std::string_view kUnchanged = "@white";
constexpr int kDeepest = 4; // a script whose text embeds itself ends there

std::string Colored(std::string_view color, std::string_view text)
{
    return "<color=" + std::string(color) + ">" + std::string(text) + "</color>";
}
void Replace(std::string& text, std::string_view token, std::string_view with)
{
    if (text.find(token) != std::string::npos) text = ReplaceAll(text, token, with);
}

// "val3" gives 3, other names 0.
int ValueNumber(std::string_view name)
{
    return name.size() == 4 && name.starts_with("val") && name[3] >= '1' && name[3] <= '0' + kValues ? name[3] - '0' : 0;
}

std::string CollapseBlanks(std::string_view text)
{
    std::string result;
    for (char c : text) {
        bool blank = c == ' ' || (c >= '\t' && c <= '\r');
        if (!blank) result += c;
        else if (result.empty() || result.back() != ' ') result += ' ';
    }
    return result;
}

std::string ValueToken(int slot) { return slot == 0 ? "<damage>" : "<val" + std::to_string(slot) + ">"; }

bool ShowsBattleValues() { return SceneFlowManager::InBattleScene() && BattleHudControllerUI_R50::HasInstance(); }
Ptr<TriggerScriptData> ScriptOf(const AbilityItem& move) { return move.Form ? move.Form->triggerScriptData() : nullptr; }
PlayerType PopupSide() { return BattleHudControllerUI_R50::Instance()->AbilityPopupShowingPlayer; }

// The digit at the end of the parameter that holds a super-countdown gem's turns; 0 for other scripts.
int TurnsNumber(const TriggerScriptData& script)
{
    if (!script.IsSCGAbilityScript()) return 0;
    std::string_view name = GetParamDefineSCG(script.TriggerScript()).turns;
    return name.empty() ? 0 : name.back() - '0';
}

std::string NameOfSuppressedMoves(std::string_view moveType)
{
    if (moveType == "Finisher") return ZQXLocalization::Get("!!PERK_SUPPRESSION_MT_FINISHER");
    if (moveType.empty()) return ZQXLocalization::Get("!!PERK_SUPPRESSION_MT_NONE");
    return {};
}

// The text of a move that suppresses others. It has tokens of its own.
std::string DescribeSuppression(const AbilityItem& move, const TriggerScriptData& script)
{
    auto number = [](const ParamValue& value, int otherwise) { return NumberOf(value).value_or(otherwise); };
    GemType color = GemType(number(script.TriggerVal(1).MaxVal(), 0));
    std::string gem = ZQXLocalization::Get("!!GEM_ALL");
    if (color != GemType::None && color != GemType::Rainbow) {
        Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(color);
        gem = TFUtils::GetGemTextColor(color, row ? row->DisplayName() : std::string());
    }

    std::string name = TextOf(script.TriggerVal(3).MinVal());
    Ptr<AbilityData> named = name == "AllMoveName" ? nullptr : AbilityDataManager::Instance().GetData(name);

    std::string text = ZQXLocalization::Get(script.Description());
    Replace(text, "<nt>", std::to_string(number(script.TriggerVal(3).MaxVal(), 1)));
    Replace(text, "<f>", gem);
    Replace(text, "<mt>", NameOfSuppressedMoves(TextOf(script.TriggerVal(2).MaxVal())));
    Replace(text, "<mn>", named ? named->Name() : std::string());
    Replace(text, "<g>", std::to_string(move.GetTriggerVal(1, script)));
    int turns = number(script.TriggerVal(4).MinVal(), 1);
    if (turns > 0) text += ZQXLocalization::FillTag("!!BUFF_DURATION_1", "<dn>", std::to_string(turns));
    return CollapseBlanks(text);
}

// Replaces every "<Name(a, b)>" by what `evaluate` makes of the pieces. One without an end stays.
template <class F>
void ReplaceFunctions(std::string& text, std::string_view opening, F evaluate)
{
    for (size_t at = 0; (at = text.find(opening, at)) != text.npos;) {
        size_t inside = at + opening.size(), end = text.find(")>", inside);
        if (end == text.npos) return;
        List<std::string> pieces = Split(std::string_view(text).substr(inside, end - inside), ',');
        for (std::string& piece : pieces) piece = std::string(Trim(piece));
        std::string result = evaluate(pieces);
        text.replace(at, end + 2 - at, result);
        at += result.size();
    }
}

} // namespace

// One text on its way from tokens to values. The order of the steps counts: each works on what the one before has left.
class AbilityItem::Description {
public:
    struct Options {
        Ptr<TriggerScriptData> script; // whose values are shown
        int damage = 0;
        bool preview = false; // values at `growth`, with colours
        float growth = 0;
        std::string_view color;                             // of all values
        const PerValue<std::string_view>* colors = nullptr; // of each value
        const PerValue<float>* values = nullptr;            // shown in place of the move's own
        const BuffList* buffs = nullptr;
        bool ignoreBuffsForSecondEffect = false;
        PerValue<bool> reduces{}; // a buff shortens this countdown
    };
    static std::string Of(AbilityItem& move, std::string_view key, const Options& options)
    {
        std::string text = ZQXLocalization::Get(key);
        if (!options.script) return text;
        if (options.script->TriggerScript() == "ApplySuppressionEffect") return DescribeSuppression(move, *options.script);
        return Description(move, std::move(text), options).Fill();
    }

private:
    Description(AbilityItem& move, std::string text, const Options& options);
    std::string Fill();
    void AddColors();
    void FillDamage();
    void FillValues();
    std::string ShownValue(int slot) const;
    void FillParameters();
    ParamValue BoostTurns(int slot, const ParamValue& turns) const;
    std::string ReadOtherScript(const List<std::string>& names);
    std::string DescribeOtherScript(const Ptr<TriggerScriptData>& other);
    std::string Sum(const List<std::string>& pieces) const;
    std::string Words(const List<std::string>& pieces) const;

    // Some values cost a walk through all buffs, so they are asked for only when the text wants them.
    template <class F>
    void FillToken(const std::string& token, F text)
    {
        if (m_text.find(token) != std::string::npos) m_text = ReplaceAll(m_text, token, text());
    }

    AbilityItem& m_move;
    const Options& m_options;
    const TriggerScriptData& m_script;
    std::string m_text;
    std::string m_turnsToken; // of a super-countdown gem; empty for other scripts
    float m_shownDamage = 0;
};

AbilityItem::Description::Description(AbilityItem& move, std::string text, const Options& options)
    : m_move(move), m_options(options), m_script(*options.script), m_text(std::move(text))
{
    if (m_script.IsSCGAbilityScript()) m_turnsToken = "<" + std::string(GetParamDefineSCG(m_script.TriggerScript()).turns) + ">";
}

std::string AbilityItem::Description::Fill()
{
    if (m_options.preview) AddColors();
    FillDamage();
    FillValues();
    FillParameters();
    FillToken("<GemDisplayName>", [&] { return m_script.GetSnowfallTargetGemName(); });
    FillToken(
        "<RestrictedRandom>", [&] { return m_script.GetRestrictedRandomDisplay(m_options.buffs ? *m_options.buffs : m_move.Buffs_New); });
    ReplaceFunctions(m_text, "<GetTriggerScriptParam(", [&](const List<std::string>& names) { return ReadOtherScript(names); });
    ReplaceFunctions(m_text, "<Sum(", [&](const List<std::string>& pieces) { return Sum(pieces); });
    ReplaceFunctions(m_text, "<Words(", [&](const List<std::string>& pieces) { return Words(pieces); });
    return std::move(m_text);
}

void AbilityItem::Description::AddColors()
{
    for (int slot = 0; slot < kValueCount; ++slot) {
        std::string_view color = m_options.color;
        if (color.empty() && m_options.colors) color = (*m_options.colors)[size_t(slot)];
        if (color.empty()) continue;
        Replace(m_text, ValueToken(slot), Colored(color, ValueToken(slot)));
        const bool holdsTurns = slot > 0 && m_turnsToken.find(char('0' + slot)) != std::string::npos;
        if (holdsTurns && m_options.values) Replace(m_text, m_turnsToken, Colored(color, m_turnsToken));
    }
}

void AbilityItem::Description::FillDamage()
{
    if (m_options.values && !ShowsBattleValues()) {
        m_shownDamage = (*m_options.values)[0];
        return Replace(m_text, "<damage>", Grouped(m_shownDamage));
    }
    int damage = m_options.damage;
    if (ShowsBattleValues()) {
        const BoostQuery query{
            .secondary = m_script.SecondlyEffect(), .moveColor = m_move.Form->CType(), .moveType = m_move.Type, .script = &m_script};
        damage = BoostController::Instance()->ApplyMoveDamage(PopupSide(), damage, query);
    }
    m_shownDamage = float(damage);
    Replace(m_text, "<damage>", Grouped(damage));
}

// "<val2>", and "<-val2>", which never shows a previewed value.
void AbilityItem::Description::FillValues()
{
    for (int slot = 1; slot <= kValues; ++slot) {
        FillToken(ValueToken(slot), [&] { return ShownValue(slot); });
        FillToken("<-val" + std::to_string(slot) + ">",
            [&] { return NumberText(-int64_t(m_move.GetTriggerVal(slot, m_script, m_options.preview, m_options.growth))); });
    }
}

std::string AbilityItem::Description::ShownValue(int slot) const
{
    if (!m_options.values) return Grouped(int64_t(m_move.GetTriggerVal(slot, m_script, m_options.preview, m_options.growth)));
    const float value = (*m_options.values)[size_t(slot)];
    return value == std::round(value) ? Grouped(Saturate<int64_t>(value)) : Fraction(value);
}

// "<TriggerMinVal2>" and its kin: parameters as the table has them. The second one names what a move creates or destroys.
void AbilityItem::Description::FillParameters()
{
    for (int slot = 1; slot <= kValues; ++slot) {
        for (const char* end : {"TriggerMinVal", "TriggerMaxVal"}) {
            const std::string name = end + std::to_string(slot), token = "<" + name + ">";
            const ParamValue& parameter = *m_script.FindParameter(name);
            FillToken(token, [&] {
                const ParamValue value = m_options.values && token == m_turnsToken ? BoostTurns(slot, parameter) : parameter;
                if (slot == 2) return R26ConvertToString(value);
                if (TextOf(value) == "Owner") return ZQXLocalization::Get("!!OWNER");
                if (TextOf(value) == "Opponent") return ZQXLocalization::Get("!!OPPONENT");
                return GemModifierData::ConvertToString(value, false);
            });
            FillToken("<-" + name + ">", [&] { return GemModifierData::ConvertToString(parameter, true); });
        }
    }
}

// The turns of a super-countdown gem with the buffs that change them.
ParamValue AbilityItem::Description::BoostTurns(int slot, const ParamValue& turns) const
{
    const int plain = NumberOf(turns).value_or(0);
    if (ShowsBattleValues()) {
        const BoostQuery query{.secondary = m_script.SecondlyEffect(),
            .gem = m_move.Form->CType(),
            .modifier = GemModifier::SuperCountdown,
            .script = &m_script};
        return float(BoostController::Instance()->ApplyModTurnCount(PopupSide(), plain, query));
    }
    const float previewed = (*m_options.values)[size_t(slot)];
    if (previewed > float(plain)) return previewed;
    return m_options.reduces[size_t(slot)] ? std::max(previewed, 1.0f) : turns;
}

// The first name is the parameter that holds the other script's id, the second what is wanted of it.
std::string AbilityItem::Description::ReadOtherScript(const List<std::string>& names)
{
    const std::string error = "[GetTriggerScriptParam error - ";
    if (names.size() < 2) return error + "too few parameters (requires 2)]";
    if (names.size() > 2) return error + "too many parameters (requires 2)]";
    const ParamValue* id = m_script.FindParameter(names[0]);
    const std::string& wanted = names[1];
    if (!id) return error + "invalid parameter 1: " + names[0] + "]";
    if (wanted != "Description" && !ValueNumber(wanted) && !m_script.FindParameter(wanted))
        return error + "invalid parameter 2: " + wanted + "]";

    const Ptr<TriggerScriptData> other = TriggerScriptDataManager::Instance().GetData(GemModifierData::ConvertToString(*id, false));
    if (!other) return {};
    if (const ParamValue* value = other->FindParameter(wanted)) return GemModifierData::ConvertToString(*value, false);
    if (const int number = ValueNumber(wanted)) return NumberText(other->TriggerVal(number).At(m_move.LevelGrowth()));
    return DescribeOtherScript(other);
}

std::string AbilityItem::Description::DescribeOtherScript(const Ptr<TriggerScriptData>& other)
{
    if (m_move.m_nested >= kDeepest) return {};
    const BuffList now = m_move.Buffs_Now, next = m_move.Buffs_New; // the preview within writes to these four
    const std::string up = m_move.m_upColor, down = m_move.m_downColor;
    BoostPreview preview{.upColor = up,
        .downColor = down,
        .script = other,
        .atGrowth = m_options.preview,
        .growth = m_options.growth,
        .color = m_options.color};
    if (!m_options.ignoreBuffsForSecondEffect) {
        preview.now = &now;
        preview.next = &next;
    }
    AbilityPreviewState state; // the move gathers it by itself
    return m_move.ReplaceTokens(other->Description(), preview, state);
}

std::string AbilityItem::Description::Sum(const List<std::string>& pieces) const
{
    if (pieces.size() < 2) return "[Sum error - too few parameters (requires at least 2)]";
    int64_t sum = 0;
    for (const std::string& piece : pieces) {
        int number = 0; // of what cannot be read
        if (const ParamValue* value = m_script.FindParameter(piece)) number = NumberOf(*value).value_or(0);
        else if (const int slot = ValueNumber(piece)) number = m_script.TriggerVal(slot).At(m_move.LevelGrowth());
        else if (piece == "Damage") number = ToInt(m_shownDamage);
        else TryParseNumber(piece, number);
        sum += number;
    }
    return NumberText(sum);
}

// "<Words(val1, gem, gems)>": the first for one of a thing.
std::string AbilityItem::Description::Words(const List<std::string>& pieces) const
{
    const int slot = pieces.size() == 3 ? ValueNumber(pieces[0]) : 0;
    return slot ? pieces[ShownValue(slot) == "1" ? 1 : 2] : "";
}

std::string AbilityItem::R26ConvertToString(const ParamValue& value)
{
    if (const GemModifier* modifier = std::get_if<GemModifier>(&value)) {
        Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(*modifier));
        if (row) return IsSnowfallGem(*modifier) || IsSmokeGem(*modifier) ? row->DisplayName() : row->R26DisplayName();
    }
    if (const GemType* type = std::get_if<GemType>(&value)) {
        Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(*type);
        if (row) return row->R26DisplayName();
    }
    return "0";
}

// ---- At the move's level, or at another one

std::string AbilityItem::GetParsedDescription(bool ignoreBuffsForSecondEffect)
{
    const Ptr<TriggerScriptData> script = ScriptOf(*this);
    return script ? ReplaceTokens(script->Description(), ignoreBuffsForSecondEffect) : std::string();
}
std::string AbilityItem::ReplaceTokens(std::string_view text, bool ignoreBuffsForSecondEffect)
{
    if (!Form) return {};
    return Description::Of(
        *this, text, {.script = Form->triggerScriptData(), .damage = Damage(), .ignoreBuffsForSecondEffect = ignoreBuffsForSecondEffect});
}

std::string AbilityItem::GetParsedDescription(int level, std::string_view color)
{
    const Ptr<TriggerScriptData> script = ScriptOf(*this);
    return script ? ReplaceTokens(script->Description(), level, color) : std::string();
}
std::string AbilityItem::ReplaceTokens(std::string_view text, int level, std::string_view color)
{
    if (!Form) return {};
    Ptr<TriggerScriptData> script = Form->triggerScriptData();
    float growth = GrowthAt(level);
    return Description::Of(*this, text,
        {.script = script, .damage = script ? script->Damage().At(growth) : 0, .preview = true, .growth = growth, .color = color});
}

// ---- Now and with other buffs

namespace {
const BuffList kNoBuffs;

// What buffs are asked about one value of a move.
BoostQuery QueryFor(
    const AbilityItem& move, const TriggerScriptData& script, const TriggerScriptData::BoostTypes& types, size_t value, float input)
{
    return {.effect = types.effects[value],
        .input = input,
        .secondary = script.SecondlyEffect(),
        .gem = types.gem,
        .modifier = types.modifier,
        .moveColor = move.Form->CType(),
        .moveType = move.Type,
        .script = &script};
}
float BoostedValue(const BuffList& buffs, const BoostQuery& query, int slot, bool* reduces)
{
    const Ref<BoostController>& boosts = BoostController::Instance();
    return boosts ? boosts->GetBoostPreviewEffectR15(buffs, query, slot, reduces).value : query.input;
}

// The damage, and the six values of the script at the move's level.
AbilityItem::PerValue<float> PlainValues(const AbilityItem& move, const TriggerScriptData& script, int damage)
{
    AbilityItem::PerValue<float> values{float(damage)};
    for (int i = 1; i <= kValues; ++i) values[size_t(i)] = float(move.GetTriggerVal(i, script));
    return values;
}

// The row of a snowfall or smoke gem that turns into one certain gem; none for all others.
Ptr<GemModifierData> FindTurningGem(GemModifier modifier)
{
    if (!IsSnowfallGem(modifier) && !IsSmokeGem(modifier)) return nullptr;
    if (modifier == GemModifier::SnowfallAll || modifier == GemModifier::SmokeAll) return nullptr;
    return GemModifierDataManager::Instance().GetData(NameOf(modifier));
}

struct ValueChange {
    float value = 0; // with the new buffs
    AbilityPreviewState direction = AbilityPreviewState::NO_CHANGE;
    bool reducesTurns = false;
};

// What becomes of one value of a move when the buffs `next` take the place of those of `now`.
ValueChange PreviewChange(const BuffList& now, const BuffList& next, BoostQuery query, int slot, bool checkLose)
{
    ValueChange change;
    const float before = BoostedValue(now, query, slot, nullptr);
    change.value = BoostedValue(next, query, slot, &change.reducesTurns);

    if (change.value > before) {
        change.direction = AbilityPreviewState::UP;
    } else if (change.value < before) {
        change.direction = AbilityPreviewState::DOWN;
    } else if (const Ref<BoostController>& boosts = BoostController::Instance(); checkLose && boosts) {
        if (boosts->IsBoostPreviewActiveLose(next, query)) change.direction = AbilityPreviewState::UP;
    }

    // What counts for a snowfall or smoke gem are the buffs of the gem that it turns into.
    const Ptr<GemModifierData> turning = change.direction == AbilityPreviewState::DOWN ? FindTurningGem(query.modifier) : nullptr;
    if (!turning) return change;
    if (const std::optional<GemType> gem = Parse<GemType>(turning->TargetGemID)) query.gem = *gem;
    else query.modifier = Parse(turning->TargetGemID, GemModifier::None);
    change.value = BoostedValue(next, query, 0, nullptr);
    query.script = nullptr;
    if (change.value > BoostedValue(now, query, 0, nullptr)) change.direction = AbilityPreviewState::UP;
    return change;
}

std::string_view ColorOfChange(AbilityPreviewState direction, std::string_view up, std::string_view down)
{
    if (direction == AbilityPreviewState::UP) return up;
    if (direction == AbilityPreviewState::DOWN) return down;
    return kUnchanged;
}

std::string_view ColorOfPerk(float with, float without)
{
    if (with > without) return "green";
    if (with < without) return "red";
    return kUnchanged;
}

} // namespace

std::string AbilityItem::GetParsedPreviewDescription(const BoostPreview& preview, AbilityPreviewState& state)
{
    state = AbilityPreviewState::NO_CHANGE;
    const Ptr<TriggerScriptData> script = ScriptOf(*this);
    return script ? ReplaceTokens(script->Description(), preview, state) : std::string();
}

std::string AbilityItem::ReplaceTokens(std::string_view text, const BoostPreview& preview, AbilityPreviewState& state)
{
    state = AbilityPreviewState::NO_CHANGE;
    if (!Form) return {};
    const Ptr<TriggerScriptData> script = preview.script ? preview.script : ScriptOf(*this);
    if (!script) return ZQXLocalization::Get(text);

    if (m_nested == 0) m_state = AbilityPreviewState::NO_CHANGE;
    struct Depth { // an error on the way must not make all later descriptions look nested
        explicit Depth(int& depth) : depth(depth) { ++depth; }
        ~Depth() { --depth; }
        int& depth;
    } depth(m_nested);

    // Copies: the description of an embedded script overwrites the members.
    const BuffList now = preview.now ? *preview.now : kNoBuffs, next = preview.next ? *preview.next : kNoBuffs;
    Buffs_Now = now;
    Buffs_New = next;
    m_upColor = preview.upColor;
    m_downColor = preview.downColor;
    const std::string up = m_upColor, down = m_downColor;

    const int damage = preview.script ? CalcDamage(*script, preview.atGrowth, preview.growth) : Damage();
    PerValue<float> values = PlainValues(*this, *script, damage);
    if (int turns = TurnsNumber(*script); LevelGrowth() > 0 && (turns == 3 || turns == 4))
        values[size_t(turns)] = float(script->TriggerVal(turns).Min());

    const TriggerScriptData::BoostTypes types = script->GetBoostTypeArray();
    PerValue<std::string_view> colors;
    PerValue<bool> reduces{};
    for (int i = 0; i < kValueCount; ++i) {
        const size_t slot = size_t(i);
        const ValueChange change = PreviewChange(now, next, QueryFor(*this, *script, types, slot, values[slot]), i, preview.checkLose);
        values[slot] = change.value;
        reduces[slot] = change.reducesTurns;
        colors[slot] = ColorOfChange(change.direction, up, down);
        m_state = m_state | change.direction;
    }
    std::string result = Description::Of(*this, text,
        {.script = script,
            .damage = damage,
            .preview = true,
            .growth = LevelGrowth(),
            .color = preview.color,
            .colors = &colors,
            .values = &values,
            .reduces = reduces});
    state = m_state;
    return result;
}

// ---- With the superstar's perks and boosts against without

std::string AbilityItem::GetParsedPreviewDescriptionR15(
    const BuffList* buffs, WrestlerItem& wrestler, bool updateSubmissionDamage, int playerIndex)
{
    const Ptr<TriggerScriptData> script = ScriptOf(*this);
    if (!script) return {};
    struct Arguments {
        AbilityItem& move;
        ~Arguments()
        {
            move.m_updateSubmissionDamage = false;
            move.m_playerIndex = 0;
        }
    } arguments{*this};
    m_updateSubmissionDamage = updateSubmissionDamage;
    m_playerIndex = playerIndex;
    return ReplaceTokensR15(script->Description(), buffs, wrestler);
}
std::string AbilityItem::GetParsedInstructions15(const BuffList* buffs, WrestlerItem& wrestler)
{
    const Ptr<TriggerScriptData> script = ScriptOf(*this);
    return script ? ReplaceTokensR15(script->Instructions(), buffs, wrestler) : std::string();
}

std::string AbilityItem::ReplaceTokensR15(std::string_view text, const BuffList* buffs, WrestlerItem& wrestler)
{
    if (!Form) return {};
    Ptr<TriggerScriptData> script = Form->triggerScriptData();
    if (!script) return ZQXLocalization::Get(text);
    if (buffs) Buffs_New = *buffs;

    PerValue<float> values = PlainValues(*this, *script, Damage());
    // The turns are written one place before the one whose buffs change them.
    if (int turns = TurnsNumber(*script); LevelGrowth() > 0 && turns >= 2 && turns < kValueCount && values[size_t(turns)] == 0)
        std::swap(values[size_t(turns)], values[size_t(turns - 1)]);

    const TriggerScriptData::BoostTypes types = script->GetBoostTypeArray();
    const Ref<BoostController>& boosts = BoostController::Instance();
    PerValue<std::string_view> colors;
    PerValue<bool> reduces{};
    for (int i = 0; i < kValueCount; ++i) {
        size_t slot = size_t(i);
        BoostQuery query = QueryFor(*this, *script, types, slot, values[slot]);
        float with = query.input, without = query.input;
        if (boosts) {
            std::optional<GeneratePerkDetail> detail, none;
            with = boosts->GetBoostEffectR15(wrestler, buffs ? *buffs : kNoBuffs, query, true, detail, i, &reduces[slot]).value;
            without = boosts->GetBoostEffectR15(wrestler, buffs ? *buffs : kNoBuffs, query, false, none, i, &reduces[slot]).value;
            if (detail) DetailGeneratePerkValue = *detail;
        }
        colors[slot] = ColorOfPerk(with, without);
        if (m_updateSubmissionDamage && boosts && types.effects[slot] == BuffEffectType::MoveSubmissionDamage &&
            SceneFlowManager::InBattleScene())
            with = boosts->ApplySubmissionDamage(ToPlayerType(m_playerIndex), query.input, Form->CType());
        MoveValue[slot] = with;
        MoveValueWithoutPerk[slot] = without;
    }
    return Description::Of(*this, text,
        {.script = script,
            .damage = Damage(),
            .preview = true,
            .growth = LevelGrowth(),
            .colors = &colors,
            .values = &MoveValue,
            .buffs = buffs,
            .reduces = reduces});
}
