#include "superstars/AbilityItem.h"
#include "engine/core/NotBuilt.h"

AbilityItem::AbilityItem(Ptr<AbilityData> row, bool passive, bool consumable)
{
    NOT_BUILT();
}
AbilityItem::AbilityItem(std::string_view id, bool passive)
{
    NOT_BUILT();
}
AbilityItem::AbilityItem(Ptr<AbilityData> row, int level, int priority, int rarity, bool passive)
{
    NOT_BUILT();
}
AbilityItem::AbilityItem(const QuestLoadoutEntry& entry, int rarity)
{
    NOT_BUILT();
}
std::string_view AbilityItem::GetID() const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::AbilityLevel() const
{
    NOT_BUILT();
    return {};
}
float AbilityItem::GrowthAt(int level) const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::Cost1() const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::CoolDown() const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::TalentScoreAbility() const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::Damage() const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::CalcDamage(const TriggerScriptData& script, bool preview, float previewGrowth) const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::TriggerVal(int number) const
{
    NOT_BUILT();
    return {};
}
int AbilityItem::GetTriggerVal(int number, const TriggerScriptData& script, bool useGrowth, float growth) const
{
    NOT_BUILT();
    return {};
}
Map<std::string, ParamValue> AbilityItem::BuildParameterDict(const TriggerScriptData& script) const
{
    NOT_BUILT();
    return {};
}
void AbilityItem::ConvertTotalTPToLevelAndTP(int rarity)
{
    NOT_BUILT();
}
void AbilityItem::ConvertLevelAndTPToTotalTP(int rarity)
{
    NOT_BUILT();
}
int AbilityItem::GetAbilityLevelCap(const WrestlerItem& wrestler)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::GetAbilityIdWithRarity(std::string_view id, int rarity)
{
    NOT_BUILT();
    return {};
}
void AbilityItem::SaveToDict(Value& record) const
{
    NOT_BUILT();
}
void AbilityItem::Deserialize(const Value& record)
{
    NOT_BUILT();
}
std::string AbilityItem::GetParsedDescription(bool ignoreBuffsForSecondEffect)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::ReplaceTokens(std::string_view text, bool ignoreBuffsForSecondEffect)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::GetParsedDescription(int level, std::string_view color)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::ReplaceTokens(std::string_view text, int level, std::string_view color)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::GetParsedPreviewDescription(const BoostPreview& preview, AbilityPreviewState& state)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::ReplaceTokens(std::string_view text, const BoostPreview& preview, AbilityPreviewState& state)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::GetParsedPreviewDescriptionR15(const BuffList* buffs, WrestlerItem& wrestler, bool updateSubmissionDamage, int playerIndex)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::GetParsedInstructions15(const BuffList* buffs, WrestlerItem& wrestler)
{
    NOT_BUILT();
    return {};
}
std::string AbilityItem::ReplaceTokensR15(std::string_view text, const BuffList* buffs, WrestlerItem& wrestler)
{
    NOT_BUILT();
    return {};
}
void AbilityItem::ReadType()
{
    NOT_BUILT();
}
std::string AbilityItem::ReplaceCore(std::string_view text, const Core& core)
{
    NOT_BUILT();
    return {};
}
