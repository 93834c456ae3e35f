/*
 * Works out what a badge adds to a superstar and who can wear it. GetBonus walks the row's effects
 * of one kind, and CallScriptFunction runs the function each effect names against the stat or gem
 * type asked about. Values grow in a straight line with the badge's level. New badges take their
 * ids from a counter that reading saved ones pushes up, so records must be read before
 * AssignUniqueId is called.
 */
#include "superstars/model/BadgeItem.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "superstars/model/WrestlerItem.h"
#include <cmath>

namespace {

// The combatant whose turn it is; elsewhere one made of the current superstar.
Ptr<PlayerState> GetCurrentPlayer() { return SceneFlowManager::InBattleScene() ? LKGame_R50::Playing() : BadgeItem::CreateDummyPlayer(); }

// What effects do. The table of badges names these functions.
struct BadgeEffectScript {
    const BadgeItem::Question& question;
    GemType type; // that the effect is for
    float val;

    bool IsAsked() const { return PlayerState::GetWrestlerStatForGemType(type) == question.stat; }
    float StatFlat() const { return IsAsked() ? val : 0; }
    float StatPercent() const
    {
        // The player is fetched after the stat is known to match, so a dummy isn't built for
        // nothing. A val of 10 on a stat of 250 gives 25.
        const Ptr<PlayerState> player = IsAsked() ? GetCurrentPlayer() : nullptr; // none before the first turn
        return player ? val * player->GetStatForGemType(type) * 0.01f : 0;
    }
    float GemWeight() const { return question.gem == type ? val : 0; }
    float ExtraEnergyPercent() const { return GemWeight(); }
};
// The names must equal the table's EffectScript text exactly. A new effect needs a function
// without parameters above and an entry here.
constexpr std::pair<std::string_view, float (BadgeEffectScript::*)() const> kScripts[] = {{"StatFlat", &BadgeEffectScript::StatFlat},
    {"StatPercent", &BadgeEffectScript::StatPercent}, {"GemWeight", &BadgeEffectScript::GemWeight},
    {"ExtraEnergyPercent", &BadgeEffectScript::ExtraEnergyPercent}};

int s_maxUniqueId = 0; // given out or read

} // namespace

Ptr<PlayerState> BadgeItem::CreateDummyPlayer()
{
    Ptr<PlayerState> dummy = PlayerState::Create(PlayerType::User, -1, false);
    dummy->Init(PlayerType::User, PlayerInfoScript::Resources().GetCurrentWrestler(), nullptr);
    return dummy;
}

const BadgeData::EffectInfo* BadgeItem::GetEffect(int effect) const
{
    // Null past the last effect is what ends the loop in GetBonus. The pointer leads into the row,
    // so it must not outlive it.
    return Form && effect >= 0 && effect < int(Form->Effects.size()) ? &Form->Effects[size_t(effect)] : nullptr;
}
float BadgeItem::GetEffectValue(int effect) const
{
    const BadgeData::EffectInfo* info = GetEffect(effect);
    // At cuts to a whole number before the conversion: a range of 10 to 20 halfway up the levels
    // gives 15.
    return info ? float(At(info->value)) : 0;
}
std::optional<float> BadgeItem::CallScriptFunction(int effect, const Question& question) const
{
    const BadgeData::EffectInfo* info = GetEffect(effect);
    std::optional<GemType> type = info ? Parse<GemType>(info->EffectType) : std::nullopt;
    // An empty result means the effect can't be run, because its index, type or function is
    // unknown. An effect that runs but doesn't concern the question gives 0.
    if (!type) return {};
    const BadgeEffectScript script{question, *type, question.val.value_or(GetEffectValue(effect))};
    for (const auto& [name, run] : kScripts)
        if (name == info->EffectScript) return (script.*run)();
    return {};
}
float BadgeItem::GetBonus(ScriptType type, const Question& question) const
{
    float bonus = 0;
    for (int i = 0; const BadgeData::EffectInfo* effect = GetEffect(i); ++i)
        if (effect->ScriptType == type) bonus += CallScriptFunction(i, question).value_or(0);
    return bonus;
}

// ---- Levels and wearers

int BadgeItem::At(BadgeData::Range range) const { return range.min + ToInt(LevelGrowth() * float(range.max - range.min)); }
float BadgeItem::LevelPct() const { return !Form || Form->MaxLevel < 2 ? 1 : float(BadgeLevel - 1) / float(Form->MaxLevel - 1); }
// Meets LevelPct at 0 and 1 but sags between, about 0.414 at 0.5. LevelGrowth uses LevelPct, so
// this curve doesn't shape the badge's values.
float BadgeItem::ExpCurve() const { return !Form || Form->MaxLevel < 2 ? 1 : float(std::pow(2.0, double(LevelPct())) - 1); }
int BadgeItem::RequiredStatValue() const { return Form ? At(Form->RequiredStatValue) : 0; }
int BadgeItem::TalentScoreBadge() const { return Form ? At(Form->TalentScore) : 0; }
bool BadgeItem::CanHeWearThisBadge(Ptr<WrestlerItem> wrestler) const
{
    if (!wrestler) wrestler = PlayerInfoScript::Resources().GetCurrentWrestler();
    // The stat has to exceed the requirement: with 50 required, 50 is refused and 51 will do.
    return Form && wrestler && wrestler->GetStatForGemType(Form->RequiredStat) > RequiredStatValue();
}

// ---- The player's badges

BadgeItem::BadgeItem(std::string_view id, int level) : Form(BadgeDataManager::Instance().GetData(id)), BadgeLevel(level) {}
void BadgeItem::Deserialize(const Value& record)
{
    Form = BadgeDataManager::Instance().GetData(TFUtils::LoadString(record, "ID", ""));
    UniqueId = TFUtils::LoadInt(record, "UniqueID", 0);
    BadgeLevel = TFUtils::LoadInt(record, "BadgeLevel", 1);
    // Keeps the counter at or above the ids read so far, so the next one given out differs from
    // them.
    s_maxUniqueId = std::max(s_maxUniqueId, UniqueId);
}
void BadgeItem::AssignUniqueId() { UniqueId = ++s_maxUniqueId; }
void BadgeItem::SaveToDict(Value& record) const
{
    record.Set("ID", Form ? Form->ID : std::string());
    record.Set("UniqueID", UniqueId);
    record.Set("BadgeLevel", BadgeLevel);
}
