/*
 * Gives a superstar in play its constructors, updates and queries, with neutral results
 * throughout. A body runs NOT_BUILT() and, if that returns, a query yields a value-initialised
 * result, while an update or constructor body assigns nothing. Arguments are not read, so
 * overloads that differ only in their parameters give the same answer. Methods don't call each
 * other, which means that related answers are independent and a caller should ask the exact
 * question it needs rather than derive one answer from another. Results passed through reference
 * parameters stay as the caller left them.
 */
#include "superstars/WrestlerItem.h"
#include "engine/core/NotBuilt.h"

// There is no initialiser list and the body assigns nothing, so members start from their in-class
// initialisers or default construction. The same holds for the other constructors.
WrestlerItem::WrestlerItem(std::string_view wrestlerID, int aiLevel)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem(Ptr<WrestlerData> data, int aiLevel)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem(const LKOpponentWrestlerData& opData, int aiLevel, bool playerOwned, bool invasion)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem(Ptr<WrestlerData> data, const List<Ptr<AbilityItem>>& abilities, int aiLevel)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem(const QuestLoadoutData& loadout, double hpPercentage)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem(const Value& record, bool isPlayerOwned)
{
    NOT_BUILT();
}
// Members are still destroyed after this body ends. A destructor is noexcept unless declared
// otherwise, so an exception leaving NOT_BUILT() here would end the program instead of reaching a
// caller.
WrestlerItem::~WrestlerItem()
{
    NOT_BUILT();
}
void WrestlerItem::PopulateInnateCards()
{
    NOT_BUILT();
}
void WrestlerItem::PopulateDefaultAbilitySet()
{
    NOT_BUILT();
}
void WrestlerItem::PopulatePassiveAbility()
{
    NOT_BUILT();
}
void WrestlerItem::PopulateOpponentAbilitySet(const List<Ptr<LKOpponentItemInfo>>& cards)
{
    NOT_BUILT();
}
void WrestlerItem::PopulateOpponentAbilitySet(const QuestLoadoutData& loadout)
{
    NOT_BUILT();
}
void WrestlerItem::PopulateBeltRuneTemplate(const QuestLoadoutData& loadout)
{
    NOT_BUILT();
}
void WrestlerItem::PopulateBossBreakerSet(const Value& record)
{
    NOT_BUILT();
}
void WrestlerItem::SetWrestlerLevel(int wrestlerLevel, int aiLevel)
{
    NOT_BUILT();
}
void WrestlerItem::SetStartedRarity(int rarity)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateTrainerInfo(const List<Ptr<Trainer>>& trainers, bool playerOwned)
{
    NOT_BUILT();
}
void WrestlerItem::AssignUniqueId()
{
    NOT_BUILT();
}
bool WrestlerItem::IsEvoed() const
{
    NOT_BUILT();
    return {};
}
// False is the answer for any record, and the item is left as it was.
bool WrestlerItem::UpdateWrestler(const Value& record)
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::RollbackWrestlerOnEndMatchError(const Value& record)
{
    NOT_BUILT();
}
Value WrestlerItem::SaveToDictR50(bool ignoreTrainer, bool isOpponent, int index)
{
    NOT_BUILT();
    return {};
}
// Level() and MaxLevel() both give 0, so a test such as Level() >= MaxLevel() holds.
int WrestlerItem::Level() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::MaxLevel() const
{
    NOT_BUILT();
    return {};
}
// A null Ptr is a possible answer, so test it before reading level data.
Ptr<XPLevelData> WrestlerItem::GetLevelDataAt(int64_t xp) const
{
    NOT_BUILT();
    return {};
}
float WrestlerItem::LevelPct() const
{
    NOT_BUILT();
    return {};
}
float WrestlerItem::ExpCurve() const
{
    NOT_BUILT();
    return {};
}
double WrestlerItem::LevelGrowth() const
{
    NOT_BUILT();
    return {};
}
// As a multiplier, 0 wipes out the product; a neutral factor would be 1.
double WrestlerItem::EvoFactor() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetStat(WrestlerStat stat) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetStatForGemType(GemType color) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::LOOT() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::TalentScoreStats() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::TalentScoreCards() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::Talent() const
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::SetMaxTalentOnWrestler()
{
    NOT_BUILT();
}
int WrestlerItem::ESBonus() const
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::UpdateActiveBuffs()
{
    NOT_BUILT();
}
float WrestlerItem::CalculateStatBonus(const WrestlerItem& wrestler, WrestlerStat stat)
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::UpdatePerkEffect(bool isOpp)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateHealthInfo(bool isOpp)
{
    NOT_BUILT();
}
bool WrestlerItem::SetCurrentHP(int hp)
{
    NOT_BUILT();
    return {};
}
// Zero health comes together with false from IsInjured() and isDefeatedFF(). Ask those methods for
// the state instead of comparing health with 0.
int WrestlerItem::GetCurrentHP()
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsInjured()
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::isDefeatedFF()
{
    NOT_BUILT();
    return {};
}
int64_t WrestlerItem::GetRecoveryTimeFromInjury() const
{
    NOT_BUILT();
    return {};
}
// Unsigned, unlike the int64_t durations around it. Widen to int64_t before subtracting a later
// time: 100 − 130 in uint32_t wraps to 4294967266 instead of −30.
uint32_t WrestlerItem::GetTimeOfRecovery() const
{
    NOT_BUILT();
    return {};
}
int64_t WrestlerItem::GetTimeUntilRecoveryFromInjury() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetTimeUntilFullHealth()
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::RecoveryFromInjury(int hp)
{
    NOT_BUILT();
}
std::string WrestlerItem::GetOriginalWrestlerID() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetEvoMaxRarity() const
{
    NOT_BUILT();
    return {};
}
// Returns false and leaves tier and rarity untouched, so a caller must not take them for the next
// step unless the answer is true.
bool WrestlerItem::GetNextTierAndRarity(WrestlerTier& tier, int& rarity) const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(int rarity, WrestlerTier tier) const
{
    NOT_BUILT();
    return {};
}
// The manager has two numberings for a star count with a tier, and both are plain ints, so the
// compiler can't catch a mix-up. For 3 stars at tier value 2, FindRung's numbering gives 2 + 3 ×
// (3 − 1) = 8, while GetRarityLevelTier gives 3 × 10 + 2 = 32.
std::string WrestlerItem::GetWrestlerIDWithSSGroupTierRarity(int rung) const
{
    NOT_BUILT();
    return {};
}
// An empty string stands for no id; check for it before looking up a row.
std::string WrestlerItem::GetLowestWrestlerIDOnSSGroup(std::string_view groupID)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetHighestWrestlerIDOnSSGroup(std::string_view groupID)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetEvoMaxWrestlerID() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanAwakening() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanEvolve() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsAwakeningAvailable() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsEvoAvailable() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsEvoRequiredTokenMeet() const
{
    NOT_BUILT();
    return {};
}
// The result is a null Ptr whether or not maxTalent is set, so test it before showing or comparing
// the next superstar.
Ptr<WrestlerItem> WrestlerItem::CreateNextSS(bool maxTalent) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::MaxOutWrestler()
{
    NOT_BUILT();
    return {};
}
// Takes the poster by reference, so a caller holding a Ptr must test it before dereferencing it
// for this call. GetFusePoster() does return null here.
bool WrestlerItem::CanFuse(const PosterData& poster) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanFuse() const
{
    NOT_BUILT();
    return {};
}
Ptr<PosterData> WrestlerItem::GetFusePoster() const
{
    NOT_BUILT();
    return {};
}
Ptr<PosterData> WrestlerItem::GetRecruitPoster() const
{
    NOT_BUILT();
    return {};
}
// Ask this rather than comparing shard counts: the amount held and the amount needed are both 0
// here, so "held >= needed" would hold while this answers false.
bool WrestlerItem::CanFuseOrRecruitByShard() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetAmountOfShard() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetIntRarity() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsPlayerHas() const
{
    NOT_BUILT();
    return {};
}
// A progress fraction that divides by this amount has to treat 0 separately.
int WrestlerItem::GetAmountOfShardToFuseOrRecruit() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetShardTargetRairity() const
{
    NOT_BUILT();
    return {};
}
WrestlerTier WrestlerItem::GetShardTargetTier() const
{
    NOT_BUILT();
    return {};
}
Ptr<WrestlerItem> WrestlerItem::GetShardTargetWrestlerItem() const
{
    NOT_BUILT();
    return {};
}
// The bar isn't touched, so it keeps whatever it showed before. The same goes for the bars and
// buttons of the longer overload.
void WrestlerItem::SetShardProgressBar(ProgressBar& bar, bool colored) const
{
    NOT_BUILT();
}
void WrestlerItem::SetShardProgressBar(ProgressBar& fuseBar, SceneObject& fuseButton, ProgressBar& amountBar, SceneObject& amountButton, bool canFuse) const
{
    NOT_BUILT();
}
int WrestlerItem::HollowRarity() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::HSF_CurrencyID() const
{
    NOT_BUILT();
    return {};
}
Ptr<CurrencyData> WrestlerItem::HSF_CurrencyData() const
{
    NOT_BUILT();
    return {};
}
// Currency totals are int64_t. Keep them in that type, since an int of 32 bits ends at 2147483647.
int64_t WrestlerItem::TotalHSFCurrency() const
{
    NOT_BUILT();
    return {};
}
int64_t WrestlerItem::GetTotalHSFCurrency(std::string_view currencyID) const
{
    NOT_BUILT();
    return {};
}
int64_t WrestlerItem::HSF_RequirementToFillUp(int blankStars) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::MaxHollowStarCanFill() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::isTrainer() const
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::ResetTrainerSlot()
{
    NOT_BUILT();
}
int WrestlerItem::GetTrainerCount() const
{
    NOT_BUILT();
    return {};
}
// Null for whatever slot is asked. GetTrainerCount() is 0, so a loop bounded by it never reaches
// this call.
Ptr<Trainer> WrestlerItem::GetTrainerAt(int slot) const
{
    NOT_BUILT();
    return {};
}
Ptr<WrestlerItem> WrestlerItem::GetTrainerWrestlerAt(int slot) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetUnlockedTrainerSlotCount() const
{
    NOT_BUILT();
    return {};
}
List<std::string> WrestlerItem::GetTrainerIDs() const
{
    NOT_BUILT();
    return {};
}
// Index 0 is also the first place in a list, so it does not by itself say that the group was
// found.
int WrestlerItem::FindTrainerIndex(std::string_view groupID) const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::TraineeID() const
{
    NOT_BUILT();
    return {};
}
Ptr<WrestlerItem> WrestlerItem::GetTrainee() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<WrestlerItem>> WrestlerItem::GetListTrainee() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsTrainee(const WrestlerItem& wrestler) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsUnlockedMentorFeature() const
{
    NOT_BUILT();
    return {};
}
Ptr<Trainer> WrestlerItem::GetMentor() const
{
    NOT_BUILT();
    return {};
}
// A cost of 0 says nothing about whether the change is allowed. The Ptr is taken by reference but
// not followed, so null is accepted here.
int64_t WrestlerItem::GetCostToSetNewTrainer(const Ptr<WrestlerItem>& selected) const
{
    NOT_BUILT();
    return {};
}
EntourageKind WrestlerItem::GetEntourageType() const
{
    NOT_BUILT();
    return {};
}
GemType WrestlerItem::GetMainGemType() const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetClassIndex() const
{
    NOT_BUILT();
    return {};
}
List<int> WrestlerItem::GetGemFocusList() const
{
    NOT_BUILT();
    return {};
}
Ptr<Sprite> WrestlerItem::GetClassGemSprite() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassName(GemType color)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassName() const
{
    NOT_BUILT();
    return {};
}
// Returns a view where the neighbouring class texts return strings. Its characters must live on
// after the call, as those of a literal do; a view into a local std::string would dangle.
std::string_view WrestlerItem::GetClassLocID(GemType color)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassInfo(GemType color)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassInfo() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassAndStyleInfo(GemType color, std::string_view style)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetClassAndStyleInfo() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetSubclassName(std::string_view style)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetSubclassName() const
{
    NOT_BUILT();
    return {};
}
// Style needs the class prefix in the return type, which stands before the class scope opens.
// After WrestlerItem:: in the declarator, a parameter can be written as plain Style.
WrestlerItem::Style WrestlerItem::GetSSSubClass() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetSubClassCurrencyID(Style style)
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetSubClassCurrencyID() const
{
    NOT_BUILT();
    return {};
}
WrestlerItem::Style WrestlerItem::GetAgainstStyle() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::GetThemeColor() const
{
    NOT_BUILT();
    return {};
}
Ptr<EraAndStableData> WrestlerItem::GetClassData() const
{
    NOT_BUILT();
    return {};
}
Ptr<EraAndStableData> WrestlerItem::GetEraData() const
{
    NOT_BUILT();
    return {};
}
Ptr<EraAndStableData> WrestlerItem::GetTierData() const
{
    NOT_BUILT();
    return {};
}
Ptr<EraAndStableData> WrestlerItem::GetRarityData() const
{
    NOT_BUILT();
    return {};
}
// False for whatever gender is asked, so a list filtered by this comes out empty.
bool WrestlerItem::IsMatchGender(GenderType gender) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanHeFightThisMatch(std::string_view requirement, GenderType gender, bool exact) const
{
    NOT_BUILT();
    return {};
}
// Empty requirements give false too, whichever way matchAll is set; they are not treated as a
// match.
bool WrestlerItem::CanHeFightThisMatch(const List<std::string>& requirements, bool matchAll) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::MatchCSSCondition(std::string_view condition) const
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::UpdateRPSAdvantage(const List<Ptr<WrestlerItem>>& opponents)
{
    NOT_BUILT();
}
void WrestlerItem::EquipSkin(std::string_view skinVisualID)
{
    NOT_BUILT();
}
bool WrestlerItem::IsAcquiredSkin(const SkinVisualData& visual) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsAcquiredSkin(const SkinData& skin) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsEquipedSkinVisualDefault() const
{
    NOT_BUILT();
    return {};
}
// The portrait, intro and template getters share their names with getters of WrestlerData but
// don't forward to them. The strings are empty, so check before loading an asset by name.
std::string WrestlerItem::PortraitTexture() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::PortraitTextureODL() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::PortraitTextureBig() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::SkinIcon() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::IntroWrestlerAnimator() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::IntroProp() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::IntroLights() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::IntroFX() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::Template() const
{
    NOT_BUILT();
    return {};
}
std::string WrestlerItem::EntranceTemplate() const
{
    NOT_BUILT();
    return {};
}
// Empty here. Don't call front() on the result without a check: that is undefined on an empty
// string, while [0] yields a null character.
std::string WrestlerItem::GetSortLetter() const
{
    NOT_BUILT();
    return {};
}
void WrestlerItem::ResetScalingData()
{
    NOT_BUILT();
}
void WrestlerItem::PopulteScalingData(const QuestLoadoutData& loadout)
{
    NOT_BUILT();
}
// False agrees with the ApplyScale methods below, which change nothing.
bool WrestlerItem::isStatScaling() const
{
    NOT_BUILT();
    return {};
}
// The value is an in-out parameter with no success flag. It comes back as it went in, 100 as 100,
// with percent set or not.
void WrestlerItem::ApplyScaleGemDefValue(float& value, GemType color, bool percent) const
{
    NOT_BUILT();
}
void WrestlerItem::ApplyScaleMoveDefValue(float& value, GemType color, bool percent) const
{
    NOT_BUILT();
}
// The method is const for the item only; buff is a non-const reference, the place where a scaled
// value would be seen by the caller. It is left unchanged here.
void WrestlerItem::ApplyScaleGemDefValue(BuffData& buff) const
{
    NOT_BUILT();
}
void WrestlerItem::ApplyScaleMoveDefValue(BuffData& buff) const
{
    NOT_BUILT();
}
// The static list outlives the call and is shared by all items, so the reference stays valid even
// after this item is destroyed. Being const, it can't be filled by a caller.
const List<Ptr<BossAttributeData>>& WrestlerItem::GetListBossAttributeData()
{
    NOT_BUILT();
    static const List<Ptr<BossAttributeData>> none;
    return none;
}
List<Ptr<MomentPosterItem>> WrestlerItem::GetMomentPosterRelatedToWrestler() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<MomentPosterItem>> WrestlerItem::GetMomentPostersAffectToWrestler() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<MomentPosterItem>> WrestlerItem::GetActiveMomentPostersAffectToWrestler() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<MomentPosterBoostItem>> WrestlerItem::GetActivatedMomentPosterBoosts() const
{
    NOT_BUILT();
    return {};
}
List<Ptr<MomentPosterBoostItem>> WrestlerItem::GetMomentPosterBoostsByGameMode(MomentPosterGameMode mode) const
{
    NOT_BUILT();
    return {};
}
// The question is a negative one: false is returned although the poster lists above are empty.
// Don't infer one from the other.
bool WrestlerItem::HasNoBenefitFromMomentPoster() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::HasContributedForMomentPosterRarityUp(const MomentPosterItem& poster) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsLockInFactionBossLineup() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::ShouldWarningSSInFBLineUp() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::ShouldLockSSInFBLineUp() const
{
    NOT_BUILT();
    return {};
}
Ptr<AbilityItem> WrestlerItem::GetAbility(std::string_view id) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetAbilityLevel(std::string_view id) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetAbilityXP(std::string_view id) const
{
    NOT_BUILT();
    return {};
}
// False means that no level was set. An ability's level is read back as 0 in either case.
bool WrestlerItem::SetAbilityLevel(std::string_view id, int level)
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::SetAbilityXP(std::string_view id, int xp)
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsInnateCardUnlocked(const AbilityItem& ability) const
{
    NOT_BUILT();
    return {};
}
// The unlock level and Level() are both 0 here, so comparing them would suggest an unlocked card,
// while IsInnateCardUnlocked() says false. Use the predicate.
int WrestlerItem::GetInnateCardUnlockLevel(const AbilityItem& ability) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsPassiveAbilityUnlocked(const AbilityItem& ability) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetPassiveAbilityUnlockLevel(const AbilityItem& ability) const
{
    NOT_BUILT();
    return {};
}
// The two flags are not assigned, not even to false. Initialise them first, or reading them
// afterwards is undefined for uninitialised locals.
bool WrestlerItem::HasAbilityColorEquipped(GemType color, bool& hasNonMinLevel, bool& hasNonMaxLevel) const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::HasAbilityGemModifierEquipped(GemModifier modifier) const
{
    NOT_BUILT();
    return {};
}
int WrestlerItem::GetUnlockedAbilityCount() const
{
    NOT_BUILT();
    return {};
}
// Both this and IsMoveUpgradeAvailable() give false, so they are not opposites of each other.
bool WrestlerItem::IsAllMovesAtMaxLevel() const
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::IsMoveUpgradeAvailable() const
{
    NOT_BUILT();
    return {};
}
// Takes the Ptr itself, so null can be passed, unlike the unlock queries above, which take an
// AbilityItem reference and need a real object.
bool WrestlerItem::IsMoveUpgradeAvailable(const Ptr<AbilityItem>& ability) const
{
    NOT_BUILT();
    return {};
}
List<WrestlerItem::AbilityResult> WrestlerItem::GetAllAbilities(int rarityToGet)
{
    NOT_BUILT();
    return {};
}
List<WrestlerItem::AbilityResult> WrestlerItem::GetUnlockedAbilities()
{
    NOT_BUILT();
    return {};
}
// An empty list of rules gives false as well.
bool WrestlerItem::CanTriggerBattleScoring(const List<Ptr<BattleScoreData>>& rules)
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanTriggerScore(const BattleScoreData& rule)
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanTriggerMove(const List<BossAttributeFilterInfo>& filters)
{
    NOT_BUILT();
    return {};
}
bool WrestlerItem::CanTriggerMove(const BossAttributeFilterInfo& filter)
{
    NOT_BUILT();
    return {};
}
// Of the five cap steps from here to UpdateDebuffAndModGemCap(), four take isOpp and
// UpdateRainbowCap() does not. Their bodies share no state, so they impose no order on each other.
void WrestlerItem::UpdateWrestlerInfoBeforeCap(bool isOpp)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateGemInfoCap(bool isOpp)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateMoveCap(bool isOpp)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateRainbowCap()
{
    NOT_BUILT();
}
void WrestlerItem::UpdateDebuffAndModGemCap(bool isOpp)
{
    NOT_BUILT();
}
void WrestlerItem::UpdateBossBreaker(std::string_view bossBreakerID, int level)
{
    NOT_BUILT();
}
void WrestlerItem::EquipBossBreaker(std::string_view bossBreakerID)
{
    NOT_BUILT();
}
WrestlerItem::WrestlerItem()
{
    NOT_BUILT();
}
// Nothing is taken from the record, so the item keeps the state it had before the call.
void WrestlerItem::Deserialize(const Value& record)
{
    NOT_BUILT();
}
