/*
 * Gives AbilityData's accessors, lookups and asset bundle calls bodies that hold no move data.
 * Each invokes NOT_BUILT() first, and what follows serves the return type: a value-initialised
 * result such as an empty string, 0 or false. None of them reads its arguments or the object's
 * state, so they need no order of calls.
 */
#include "superstars/AbilityData.h"
#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "engine/core/NotBuilt.h"

std::string AbilityData::Name() const
{
    NOT_BUILT();
    return {};
}
std::string_view AbilityData::AnimTrigger() const
{
    NOT_BUILT();
    return {};
}
std::string AbilityData::MoveCardIconTexture() const
{
    NOT_BUILT();
    return {};
}
std::string AbilityData::MoveCardIconShadowTexture() const
{
    NOT_BUILT();
    return {};
}
int AbilityData::MaxLevel() const
{
    NOT_BUILT();
    return {};
}
GemType AbilityData::CType() const
{
    NOT_BUILT();
    return {};
}
MinMaxVal AbilityData::Cost1() const
{
    NOT_BUILT();
    return {};
}
MinMaxVal AbilityData::Cooldown() const
{
    NOT_BUILT();
    return {};
}
std::string_view AbilityData::TriggerScriptID() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::Defensive() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::EndTurn() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::ExtraTurn() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::FreezePinMeter() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::AutomaticPin() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::PlayAnimAfterScript() const
{
    NOT_BUILT();
    return {};
}
bool AbilityData::GenerateMP() const
{
    NOT_BUILT();
    return {};
}
int AbilityData::MinTalentScoreAbility() const
{
    NOT_BUILT();
    return {};
}
int AbilityData::MaxTalentScoreAbility() const
{
    NOT_BUILT();
    return {};
}
const Ptr<TriggerScriptData>& AbilityData::triggerScriptData()
{
    NOT_BUILT();
    // Static because the function returns a reference: a plain local would be gone by the time the
    // caller reads it. All callers share this one empty pointer.
    static const Ptr<TriggerScriptData> none;
    return none;
}
std::string_view AbilityData::TriggerScript()
{
    NOT_BUILT();
    return {};
}
Color AbilityData::GetGemColorForText() const
{
    NOT_BUILT();
    return {};
}
std::string_view AbilityData::GetStringGemColorForText() const
{
    NOT_BUILT();
    return {};
}
Color AbilityData::GetGemColor() const
{
    NOT_BUILT();
    return {};
}
std::string AbilityData::GetColorName() const
{
    NOT_BUILT();
    return {};
}
std::string_view AbilityData::GetMoveType() const
{
    NOT_BUILT();
    return {};
}
// `damage` is left as the caller set it.
ParamValue AbilityData::ParseValData(std::string_view text, bool& damage)
{
    NOT_BUILT();
    return {};
}
std::string AbilityData::GetAbilityAssetBundleName() const
{
    NOT_BUILT();
    return {};
}
Routine AbilityData::LoadAbilityAssetBundleRoutine(Ptr<AbilityData> move, Callback<const Ptr<Bundle>&, const Any&> done, Any parameter)
{
    NOT_BUILT();
    // co_return is what makes this body a coroutine, so that it can return a Routine without a
    // return statement.
    co_return;
}
void AbilityData::UnloadAbilityAssetBundle()
{
    NOT_BUILT();
}
Ptr<TriggerScriptData> AbilityData::FindTriggerScript(std::string_view id) const
{
    NOT_BUILT();
    return {};
}
