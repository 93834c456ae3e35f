/*
 * Works out the numbers, names and colours that a move's text shows. The public functions differ
 * in where the numbers come from: the move's own level, a level given, one buff list against
 * another, or perks against none. They pack them into a Core for ReplaceCore, which replaces the
 * tokens in a fixed order. A text may embed another script's description, and then ReplaceCore
 * calls the preview ReplaceTokens again. Those nested calls share the members Buffs_Now,
 * Buffs_New, m_upColor, m_downColor, m_nested and m_state, so each level works on copies of what
 * it still needs.
 */
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/AbilityData.h"
#include "superstars/AbilityItem.h"

// Descriptions of moves: texts by designers with tokens in angle brackets, which become values, names and colour tags.

namespace {

// Must stay at 9 or less, since ValueNumber and TurnsNumber read a single digit.
constexpr int kValues = TriggerScriptData::kValues;
// An unchanged value gets a tag too. It is an empty colour that leaves a value without one.
constexpr std::string_view kUnchanged = "#FFFFFFFF";
constexpr int kDeepest = 8; // a script whose text embeds itself ends there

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
        // '\t' to '\r' spans tab, line feed, vertical tab, form feed and carriage return, so line
        // breaks count as blanks too. A run of them becomes one space, and blanks at the start
        // leave one space as well.
        bool blank = c == ' ' || (c >= '\t' && c <= '\r');
        if (!blank) result += c;
        else if (result.empty() || result.back() != ' ') result += ' ';
    }
    return result;
}

// The second value names what a move creates or destroys.
std::string GemText(const ParamValue& value)
{
    if (const GemModifier* modifier = std::get_if<GemModifier>(&value)) {
        Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(*modifier));
        if (row) return IsSnowfallGem(*modifier) || IsSmokeGem(*modifier) ? row->DisplayName() : row->R26DisplayName();
    }
    if (const GemType* type = std::get_if<GemType>(&value)) {
        Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(*type);
        if (row) return row->R26DisplayName();
    }
    // Reached when the value holds neither kind, and when its gem has no row.
    return "0";
}

// Both tests are needed: the numbers belong to a battle, and PopupSide reads the HUD's instance.
// Ask this before calling PopupSide.
bool ShowsBattleValues() { return SceneFlowManager::InBattleScene() && BattleHudControllerUI_R50::HasInstance(); }
PlayerType PopupSide() { return ToPlayerType(BattleHudControllerUI_R50::Instance()->AbilityPopupShowingPlayer); }

// The digit at the end of the parameter that holds a super-countdown gem's turns; 0 for other scripts.
int TurnsNumber(const TriggerScriptData& script)
{
    if (!script.IsSCGAbilityScript()) return 0;
    std::string_view name = GetParamDefineSCG(script.TriggerScript()).turns;
    // A name that ends in "3" gives '3' - '0' = 3.
    return name.empty() ? 0 : name.back() - '0';
}

// The text of a move that suppresses others. It has tokens of its own.
std::string DescribeSuppression(const AbilityItem& move, const TriggerScriptData& script)
{
    auto number = [](const ParamValue& value, int otherwise) { return NumberOf(value).value_or(otherwise); };
    GemType color = GemType(number(script.TriggerVal(1).MaxVal(), 0));
    std::string gem = ZQXLocalization::Get("!!GEM_ALL");
    // None and Rainbow stand for no single colour and keep the text for all gems.
    if (color != GemType::None && color != GemType::Rainbow) {
        Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(color);
        gem = TFUtils::GetGemTextColor(color, row ? row->DisplayName() : std::string());
    }
    std::string type = TextOf(script.TriggerVal(2).MaxVal());
    // A type other than these two leaves an empty string, so <mt> drops out of the text.
    type = type == "Finisher" ? ZQXLocalization::Get("!!PERK_SUPPRESSION_MT_FINISHER")
           : type.empty()     ? ZQXLocalization::Get("!!PERK_SUPPRESSION_MT_NONE")
                              : std::string();
    std::string name = TextOf(script.TriggerVal(3).MinVal());
    // "AllMoveName" means no particular move, so <mn> becomes empty.
    Ptr<AbilityData> named = name == "AllMoveName" ? nullptr : AbilityDataManager::Instance().GetData(name);

    std::string text = ZQXLocalization::Get(script.Description());
    Replace(text, "<nt>", std::to_string(number(script.TriggerVal(3).MaxVal(), 1)));
    Replace(text, "<f>", gem);
    Replace(text, "<mt>", type);
    Replace(text, "<mn>", named ? named->Name() : std::string());
    Replace(text, "<g>", std::to_string(move.GetTriggerVal(1, script)));
    // A value that is not a number counts as 1 turn. At 0 or below, the sentence on the duration
    // is left off.
    int turns = number(script.TriggerVal(4).MinVal(), 1);
    if (turns > 0) text += ReplaceAll(ZQXLocalization::Get("!!BUFF_DURATION_1"), "<dn>", std::to_string(turns));
    // Tokens replaced by nothing leave two blanks side by side, which this closes.
    return CollapseBlanks(text);
}

// Replaces every "<Name(a, b)>" by what `evaluate` makes of the pieces. One without an end stays.
template <class F>
void ReplaceFunctions(std::string& text, std::string_view opening, F evaluate)
{
    // In "<Sum(1, 2)>" the pieces are "1" and "2", and the whole token up to and including ")>"
    // gives way to the result. The search goes on behind the result, so tokens of the same kind
    // inside it are not evaluated and cannot keep the loop going. The first ")>" ends a token, so
    // one function cannot hold another that is still unreplaced.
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

// The input of one ReplaceCore call. The pointers and `color` are borrowed, so what they refer to
// must outlive the call.
struct AbilityItem::Core {
    Ptr<TriggerScriptData> script;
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

// All steps work on the same text, so their order matters. Colour tags are put around the tokens
// while these can still be found, then values and parameters take the tokens' places. The
// functions come last, Sum after GetTriggerScriptParam, so a Sum can add up what the other has
// fetched. Without a script the text is localised and nothing else.
std::string AbilityItem::ReplaceCore(std::string_view key, const Core& core)
{
    std::string text = ZQXLocalization::Get(key);
    if (!core.script) return text;
    const TriggerScriptData& script = *core.script;
    // Empty for other scripts, which keeps both tests on it below from matching.
    const std::string turnsToken =
        script.IsSCGAbilityScript() ? "<" + std::string(GetParamDefineSCG(script.TriggerScript()).turns) + ">" : "";
    auto valueToken = [](int i) { return i == 0 ? std::string("<damage>") : "<val" + std::to_string(i) + ">"; };

    if (core.preview) {
        for (int i = 0; i < kValueCount; ++i) {
            // One colour for all values goes before the colours of each.
            std::string_view color = !core.color.empty() ? core.color : core.colors ? (*core.colors)[size_t(i)] : std::string_view();
            if (color.empty()) continue;
            // The token stays inside its tags: "<val2>" becomes "<color=green><val2></color>", and
            // the number replaces it further down.
            Replace(text, valueToken(i), Colored(color, valueToken(i)));
            // The turns have a token of their own, which takes the colour of the value with the
            // same digit.
            if (i > 0 && core.values && turnsToken.find(char('0' + i)) != turnsToken.npos)
                Replace(text, turnsToken, Colored(color, turnsToken));
        }
    }
    // This path starts again from the script's description, so neither `key` nor the colours above
    // reach its text.
    if (script.TriggerScript() == "ApplySuppressionEffect") return DescribeSuppression(*this, script);

    // Kept beyond the <damage> token, because the piece "Damage" in a Sum takes the number worked
    // out here.
    double damage = core.damage;
    if (ShowsBattleValues()) {
        // Starts from core.damage, which the callers take before any previewed boost. Starting
        // from core.values would put the battle's boosts on top of those.
        damage = BoostController::Instance()->ApplyMoveDamage(PopupSide(), core.damage,
            {.secondary = script.SecondlyEffect(), .moveColor = Form->CType(), .moveType = Type, .script = &script});
        Replace(text, "<damage>", std::to_string(int(damage)));
    } else {
        if (core.values) damage = (*core.values)[0];
        Replace(text, "<damage>", core.values ? NumberText((*core.values)[0]) : std::to_string(core.damage));
    }

    auto ownValue = [&](int i) { return GetTriggerVal(i, script, core.preview, core.growth); };
    for (int i = 1; i <= kValues; ++i) {
        // Skips the work for values that the text does not mention.
        if (text.find(valueToken(i)) == text.npos) continue;
        Replace(text, valueToken(i), core.values ? NumberText((*core.values)[size_t(i)]) : std::to_string(ownValue(i)));
    }

    // Parameters as the table has them; the turns of a countdown with the buffs that change them.
    auto print = [&](int i, ParamValue value, const std::string& token) {
        // In battle the controller works out the turns. Elsewhere, with 3 in the table, a
        // previewed 4 shows as 4. A previewed 2 shows as 2 if `reduces` is set for it, and
        // otherwise the 3 stays. A shortened countdown does not go below 1, so a previewed 0 shows
        // as 1.
        if (core.values && token == turnsToken) {
            float previewed = (*core.values)[size_t(i)];
            int turns = NumberOf(value).value_or(0);
            if (ShowsBattleValues())
                value = float(BoostController::Instance()->ApplyModTurnCount(PopupSide(), turns,
                    {.secondary = script.SecondlyEffect(),
                        .gem = Form->CType(),
                        .modifier = GemModifier::SuperCountdown,
                        .script = &script}));
            else if (previewed > float(turns)) value = previewed;
            else if (core.reduces[size_t(i)]) value = std::max(previewed, 1.0f);
        }
        if (i == 2) return GemText(value);
        std::string plain = TextOf(value);
        // The table names the two sides by fixed words, which are localised here.
        if (plain == "Owner") return ZQXLocalization::Get("!!OWNER");
        if (plain == "Opponent") return ZQXLocalization::Get("!!OPPONENT");
        return GemModifierData::ConvertToString(value, false);
    };
    for (bool negated : {false, true}) {
        // The condition includes `negated`, so this runs in the second round; the plain <val>
        // tokens are done by then. A value of 5 gives "-5". It is the move's own value, without
        // the numbers in core.values.
        for (int i = 1; negated && i <= kValues; ++i) {
            std::string token = "<-val" + std::to_string(i) + ">";
            if (text.find(token) != text.npos) Replace(text, token, std::to_string(-ownValue(i)));
        }
        for (int i = 1; i <= kValues; ++i) {
            for (bool lowest : {true, false}) {
                // Gives names such as "<TriggerMinVal1>" and, in the second round,
                // "<-TriggerMaxVal2>".
                std::string token =
                    (negated ? "<-" : "<") + std::string(lowest ? "TriggerMinVal" : "TriggerMaxVal") + std::to_string(i) + ">";
                if (text.find(token) == text.npos) continue;
                const ParamValue& value = lowest ? script.TriggerVal(i).MinVal() : script.TriggerVal(i).MaxVal();
                // Negated parameters skip `print`, so they get neither gem names nor changed
                // turns.
                Replace(text, token, negated ? GemModifierData::ConvertToString(value, true) : print(i, value, token));
            }
        }
    }

    if (text.find("<GemDisplayName>") != text.npos) Replace(text, "<GemDisplayName>", script.GetSnowfallTargetGemName());
    if (text.find("<RestrictedRandom>") != text.npos)
        Replace(text, "<RestrictedRandom>", script.GetRestrictedRandomDisplay(core.buffs ? *core.buffs : Buffs_New));

    // The first name is a parameter of this script that holds another script's ID, the second says
    // what to read from that script. Mistakes in the names come out as part of the text, where the
    // writer of the text can see them.
    ReplaceFunctions(text, "<GetTriggerScriptParam(", [&](const List<std::string>& names) -> std::string {
        const std::string error = "[GetTriggerScriptParam error - ";
        if (names.size() < 2) return error + "too few parameters (requires 2)]";
        if (names.size() > 2) return error + "too many parameters (requires 2)]";
        const ParamValue* named = script.FindParameter(names[0]);
        if (!named) return error + "invalid parameter 1: " + names[0] + "]";
        if (names[1] != "Description" && !ValueNumber(names[1]) && !script.FindParameter(names[1]))
            return error + "invalid parameter 2: " + names[1] + "]";
        Ptr<TriggerScriptData> other = TriggerScriptDataManager::Instance().GetData(GemModifierData::ConvertToString(*named, false));
        // An ID without a script makes the token vanish.
        if (!other) return {};
        // A named parameter is printed as it stands, while "val1" and its like are taken at the
        // move's growth. What is left after these two is the other script's description.
        if (const ParamValue* value = other->FindParameter(names[1])) return GemModifierData::ConvertToString(*value, false);
        if (int number = ValueNumber(names[1])) return std::to_string(other->TriggerVal(number).At(LevelGrowth()));
        // m_nested counts the preview calls under way, so the eighth embeds nothing further and a
        // text that embeds itself comes to an end.
        if (m_nested >= kDeepest) return {};
        BuffList now = Buffs_Now, next = Buffs_New; // the preview within writes to them
        // Copied for the same reason: the call within assigns both members from the preview.
        std::string up = m_upColor, down = m_downColor;
        BoostPreview preview{
            .upColor = up, .downColor = down, .script = other, .atGrowth = core.preview, .growth = core.growth, .color = core.color};
        // With both lists left out the call within compares no buffs with no buffs, so its boosts
        // make no difference.
        if (!core.ignoreBuffsForSecondEffect) preview.now = &now, preview.next = &next;
        AbilityPreviewState state;
        std::string embedded = ReplaceTokens(other->Description(), preview, state);
        // What changes in the embedded text counts as a change of the whole move.
        m_state = m_state | state;
        return embedded;
    });

    // With a damage of 100 and a first value of 20, "<Sum(Damage, val1, 5)>" gives 125, provided
    // the script has no parameters by those names, since parameters are looked up first.
    ReplaceFunctions(text, "<Sum(", [&](const List<std::string>& pieces) -> std::string {
        if (pieces.size() < 2) return "[Sum error - too few parameters (requires at least 2)]";
        // Wider than the pieces, so that adding large ones does not overflow an int.
        int64_t sum = 0;
        for (const std::string& piece : pieces) {
            int number = 0; // of what cannot be read
            if (const ParamValue* value = script.FindParameter(piece)) number = NumberOf(*value).value_or(0);
            else if (int place = ValueNumber(piece)) number = script.TriggerVal(place).At(LevelGrowth());
            else if (piece == "Damage") number = ToInt(damage);
            else TryParseNumber(piece, number);
            sum += number;
        }
        return std::to_string(sum);
    });
    return text;
}

// --- At the move's level, or at another one

std::string AbilityItem::GetParsedDescription(bool ignoreBuffsForSecondEffect)
{
    Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? ReplaceTokens(script->Description(), ignoreBuffsForSecondEffect) : std::string();
}
std::string AbilityItem::ReplaceTokens(std::string_view text, bool ignoreBuffsForSecondEffect)
{
    // A form without a script still gets its text, as ReplaceCore then localises it. The functions
    // that start from the script's own description return an empty string instead.
    if (!Form) return {};
    return ReplaceCore(
        text, {.script = Form->triggerScriptData(), .damage = Damage(), .ignoreBuffsForSecondEffect = ignoreBuffsForSecondEffect});
}

std::string AbilityItem::GetParsedDescription(int level, std::string_view color)
{
    Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? ReplaceTokens(script->Description(), level, color) : std::string();
}
std::string AbilityItem::ReplaceTokens(std::string_view text, int level, std::string_view color)
{
    if (!Form) return {};
    Ptr<TriggerScriptData> script = Form->triggerScriptData();
    float growth = GrowthAt(level);
    // `preview` is what makes ReplaceCore use `growth` and `color`; without it the values would be
    // those of the move's present level.
    return ReplaceCore(
        text, {.script = script, .damage = script ? script->Damage().At(growth) : 0, .preview = true, .growth = growth, .color = color});
}

// --- Now and with other buffs

namespace {
// Takes the place of a list that the caller leaves out.
const BuffList kNoBuffs;

// What buffs are asked about one value of a move.
BoostQuery QueryFor(const AbilityItem& move, const TriggerScriptData& script, const TriggerScriptData::BoostTypes& types, size_t value, float input)
{
    // Reads move.Form, so callers have to check it first.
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
    // Without a controller the input comes back, so both sides of a comparison are equal and no
    // change is shown.
    return boosts ? boosts->GetBoostPreviewEffectR15(buffs, query, slot, reduces).value : query.input;
}
}

std::string AbilityItem::GetParsedPreviewDescription(const BoostPreview& preview, AbilityPreviewState& state)
{
    state = AbilityPreviewState::NO_CHANGE;
    Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? ReplaceTokens(script->Description(), preview, state) : std::string();
}

std::string AbilityItem::ReplaceTokens(std::string_view text, const BoostPreview& preview, AbilityPreviewState& state)
{
    state = AbilityPreviewState::NO_CHANGE;
    // An embedded description brings its own script, which goes before the move's. The form is
    // still needed for its colour.
    Ptr<TriggerScriptData> script = preview.script ? preview.script : Form ? Form->triggerScriptData() : nullptr;
    if (!Form) return {};
    if (!script) return ZQXLocalization::Get(text);

    // Reset by the outermost call alone. A nested one must not wipe out the changes found so far.
    if (m_nested == 0) m_state = AbilityPreviewState::NO_CHANGE;
    struct Depth { // an error on the way must not make all later descriptions look nested
        explicit Depth(int& depth) : depth(depth) { ++depth; }
        ~Depth() { --depth; }
        int& depth;
    } depth(m_nested);

    // Copied before the members are assigned, so a preview that points at Buffs_Now or Buffs_New
    // still reads the lists it was given.
    const BuffList now = preview.now ? *preview.now : kNoBuffs, next = preview.next ? *preview.next : kNoBuffs;
    Buffs_Now = now;
    Buffs_New = next;
    m_upColor = preview.upColor;
    m_downColor = preview.downColor;
    // `colors` holds views of these copies, which stay valid when an embedded description assigns
    // the members anew.
    const std::string up = m_upColor, down = m_downColor;

    PerValue<float> values{};
    // For another script the damage is worked out from that script and the preview's growth, for
    // the move's own script it is the move's damage.
    values[0] = float(preview.script ? CalcDamage(*script, preview.atGrowth, preview.growth) : Damage());
    int damage = int(values[0]);
    for (int i = 1; i < kValueCount; ++i) values[size_t(i)] = float(GetTriggerVal(i, *script));
    // Above growth 0, turns in place 3 or 4 start from the lower bound in the table and not from
    // GetTriggerVal.
    if (int turns = TurnsNumber(*script); LevelGrowth() > 0 && (turns == 3 || turns == 4))
        values[size_t(turns)] = float(script->TriggerVal(turns).Min());

    const TriggerScriptData::BoostTypes types = script->GetBoostTypeArray();
    PerValue<std::string_view> colors;
    PerValue<bool> reduces{};
    for (int i = 0; i < kValueCount; ++i) {
        size_t slot = size_t(i);
        BoostQuery query = QueryFor(*this, *script, types, slot, values[slot]);
        // Both sides ask the same query and differ in the buffs alone. `reduces` is filled by the
        // new buffs, as those are what the text shows.
        float before = BoostedValue(now, query, i, nullptr), after = BoostedValue(next, query, i, &reduces[slot]);
        // Goes by the number alone: 10 against 12 is UP, and a countdown from 4 to 3 is DOWN.
        AbilityPreviewState change = after > before   ? AbilityPreviewState::UP
                                     : after < before ? AbilityPreviewState::DOWN
                                                      : AbilityPreviewState::NO_CHANGE;
        // Buffs can matter without moving the number, and with checkLose such a value is marked as
        // UP.
        if (change == AbilityPreviewState::NO_CHANGE && preview.checkLose && BoostController::Instance() &&
            BoostController::Instance()->IsBoostPreviewActiveLose(next, query))
            change = AbilityPreviewState::UP;
        if (change == AbilityPreviewState::DOWN && (IsSnowfallGem(types.modifier) || IsSmokeGem(types.modifier)) &&
            types.modifier != GemModifier::SnowfallAll && types.modifier != GemModifier::SmokeAll) {
            // What counts for such a gem are the buffs of what it turns into.
            if (Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(types.modifier))) {
                // TargetGemID names either a gem type or another modifier. The type is tried
                // first, and an ID that is neither gives GemModifier::None.
                if (std::optional<GemType> gem = Parse<GemType>(row->TargetGemID)) query.gem = *gem;
                else query.modifier = Parse(row->TargetGemID, GemModifier::None);
                // `after` is stored in `values` below, so the number shown comes from this query
                // too, not just the colour.
                after = BoostedValue(next, query, 0, nullptr);
                query.script = nullptr;
                if (after > BoostedValue(now, query, 0, nullptr)) change = AbilityPreviewState::UP;
            }
        }
        values[slot] = after;
        colors[slot] = change == AbilityPreviewState::UP     ? std::string_view(up)
                       : change == AbilityPreviewState::DOWN ? std::string_view(down)
                                                             : kUnchanged;
        // Gathers the changes of all values, so one move can report both UP and DOWN.
        m_state = m_state | change;
    }
    // `damage` is the number from before the boosts and `values` has those from after them.
    // ReplaceCore needs the first in battle, where it applies boosts itself.
    std::string result = ReplaceCore(text, {.script = script,
                                               .damage = damage,
                                               .preview = true,
                                               .growth = LevelGrowth(),
                                               .color = preview.color,
                                               .colors = &colors,
                                               .values = &values,
                                               .reduces = reduces});
    // Read after ReplaceCore, because embedded descriptions add their changes to m_state during
    // that call.
    state = m_state;
    return result;
}

// --- With the superstar's perks and boosts against without

std::string AbilityItem::GetParsedPreviewDescriptionR15(
    const BuffList* buffs, WrestlerItem& wrestler, bool updateSubmissionDamage, int playerIndex)
{
    Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    if (!script) return {};
    // The two arguments travel to ReplaceTokensR15 as members. The destructor resets them on every
    // way out, also after an exception, so that GetParsedInstructions15, which uses the same
    // function, does not pick them up.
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
    Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? ReplaceTokensR15(script->Instructions(), buffs, wrestler) : std::string();
}

std::string AbilityItem::ReplaceTokensR15(std::string_view text, const BuffList* buffs, WrestlerItem& wrestler)
{
    if (!Form) return {};
    Ptr<TriggerScriptData> script = Form->triggerScriptData();
    if (!script) return ZQXLocalization::Get(text);
    // ReplaceCore falls back on Buffs_New for <RestrictedRandom> when there are no `buffs`, and
    // then the list of an earlier call still counts.
    if (buffs) Buffs_New = *buffs;

    PerValue<float> values{};
    values[0] = float(Damage());
    for (int i = 1; i < kValueCount; ++i) values[size_t(i)] = float(GetTriggerVal(i, *script));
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
        // Both start at the input, so without a controller the value counts as unchanged.
        float with = query.input, without = query.input;
        if (boosts) {
            // The two calls below differ in one flag. Each gets its own detail, so the one kept is
            // from the call with the flag set.
            std::optional<GeneratePerkDetail> detail, none;
            with = boosts->GetBoostEffectR15(wrestler, buffs ? *buffs : kNoBuffs, query, true, detail, i, &reduces[slot]).value;
            without = boosts->GetBoostEffectR15(wrestler, buffs ? *buffs : kNoBuffs, query, false, none, i, &reduces[slot]).value;
            // A later value's detail replaces that of an earlier one.
            if (detail) DetailGeneratePerkValue = *detail;
        }
        colors[slot] = with > without ? "green" : with < without ? "red" : kUnchanged;
        // Comes after the colour is chosen, so it changes the number but not its colour. It starts
        // from query.input and replaces the boosted number instead of adding to it.
        if (m_updateSubmissionDamage && boosts && types.effects[slot] == BuffEffectType::MoveSubmissionDamage &&
            SceneFlowManager::InBattleScene())
            with = boosts->ApplySubmissionDamage(ToPlayerType(m_playerIndex), query.input, Form->CType());
        // Both sets are members, so they can still be read after the text is done.
        MoveValue[slot] = with;
        MoveValueWithoutPerk[slot] = without;
    }
    // An embedded description keeps its numbers in a local array, so MoveValue stays as it is
    // while ReplaceCore reads it through this pointer.
    return ReplaceCore(text, {.script = script,
                                 .damage = Damage(),
                                 .preview = true,
                                 .growth = LevelGrowth(),
                                 .colors = &colors,
                                 .values = &MoveValue,
                                 .buffs = buffs,
                                 .reduces = reduces});
}
