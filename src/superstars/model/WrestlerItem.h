#pragma once
#include "battle/rules/GemTypes.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include <optional>

class BattleScoreData;
class BeltItemOpponent;
class BeltItem_R39;
class Boost;
class BossAttributeData;
class BossBreakerItem;
class LKOpponentItemInfo;
class LKOpponentWrestlerData;
class MomentPosterBoostItem;
class MomentPosterItem;
class ProgressBar;
class QuestLoadoutData;
class Sprite;
class StatScalingData;
class WrestlerEffectDataHelper;
struct BossAttributeFilterInfo;

// One superstar as the game holds it: one of the player's, an opponent of any kind, or a preview of one nobody owns.
// Its table row (Form) stands for its star count and tier; levels, stats and talent are computed at each read.
// A source file for each topic: the headings below are their names.
class WrestlerItem : public Shared {
public:
    using Style = SuperstarStyleType;

    // Built from its row alone, at level 1. Without a row, only Form tells.
    WrestlerItem(std::string_view wrestlerID, int aiLevel);
    WrestlerItem(Ptr<WrestlerData> data, int aiLevel);
    // An opponent as the server describes it.
    WrestlerItem(const LKOpponentWrestlerData& opData, int aiLevel, bool playerOwned, bool invasion);
    // A computer's superstar with chosen moves.
    WrestlerItem(Ptr<WrestlerData> data, const List<Ptr<AbilityItem>>& abilities, int aiLevel);
    // A foe of the campaign.
    WrestlerItem(const QuestLoadoutData& loadout, double hpPercentage);
    // One that somebody owns, from the server's record.
    WrestlerItem(const Value& record, bool isPlayerOwned);
    ~WrestlerItem() override;

    int UniqueId = 0; // the server's id of this copy
    int StartedRarity = 0;
    WrestlerTier StartedTier = WrestlerTier::Bronze; // where it was won or last fused
    bool Favorite = false;
    int64_t Xp = 0;
    int SS_TP_Pool = 0; // its shards, spent by its moves
    int CurrentHP = 0;  // as stored; see GetCurrentHP
    double HPRemainPerc = 1;
    uint32_t HPUpdatedTime = 0; // Unix seconds of the server; 0: not regenerating
    uint32_t HPInjuredTime = 0; // 0: not injured
    List<Ptr<AbilityItem>> InnateCards, LearnedCards;
    List<std::string> Loadout; // ids of the moves in use, as the server last knew them
    Ptr<AbilityItem> PassiveAbility;
    List<int> BadgeLoadout;
    bool InFightCard = false, InFactionFeud = false; // locked there: neither regenerates nor recovers
    bool IsSkinLocked = false;
    List<Ptr<Trainer>> Trainers;       // a place for each slot; free ones are empty
    List<std::string> traineeIds;      // short ids of those in whose entourage it stands
    List<Ptr<AbilityItem>> AbilitySet; // the moves in use
    List<Ptr<BadgeItem>> BadgeSet;
    int AILevel = 0;
    bool IsPlayerOwned = false;
    bool InFactionBossLineup = false, InFactionBossLobby = false;
    List<Ptr<Boost>> ActivePerks;
    BuffList ActiveBuffs;
    Ptr<WrestlerData> Form;
    bool isJustSelected = false;                   // its tile plays its pick animation once
    List<std::string> acquiredSkinIDs;             // of opponents only the number is known
    Map<std::string, std::string> effectCapDesDic; // caps that its boosts have reached, with their descriptions
    Ptr<SkinVisualData> EquipedSkinVisual;
    int mInvasionTalent = -1;
    int TalentBoost = 0;
    Ptr<BeltItem_R39> BeltItem;
    R48BeltState R48SsBeltState = R48BeltState::BeltEquipped;
    List<Ptr<BossBreakerItem>> BossBreakerSet;
    Ptr<BossBreakerItem> equipedBossBreaker;
    std::optional<List<Ptr<MomentPosterBoostItem>>> MomentPosterBoostItems; // those that came with an opponent
    bool HasRPSAdvantage = false;
    Ptr<Boost> RPSBoostBonus;
    List<Ptr<WrestlerEffectDataHelper>> effectsDataHelper;
    Ptr<BeltItemOpponent> beltItemOpponent;

    // ---- WrestlerItem
    void PopulateInnateCards();
    void PopulateDefaultAbilitySet();
    void PopulatePassiveAbility();
    void PopulateOpponentAbilitySet(const List<Ptr<LKOpponentItemInfo>>& cards);
    void PopulateOpponentAbilitySet(const QuestLoadoutData& loadout);
    void PopulateBeltRuneTemplate(const QuestLoadoutData& loadout);
    void PopulateBossBreakerSet(const Value& record);
    void SetWrestlerLevel(int wrestlerLevel, int aiLevel);
    void SetStartedRarity(int rarity);
    void UpdateTrainerInfo(const List<Ptr<Trainer>>& trainers, bool playerOwned);
    void AssignUniqueId(); // a free one, for superstars that the server has not numbered
    bool isPerk() const { return !ActivePerks.empty(); }
    bool IsEvoed() const;

    // ---- WrestlerRecord: what the server sends and battles are told
    bool UpdateWrestler(const Value& record); // whether its talent changed
    void RollbackWrestlerOnEndMatchError(const Value& record);
    Value SaveToDictR50(bool ignoreTrainer, bool isOpponent, int index);

    // ---- WrestlerStats
    int Level() const;
    int MaxLevel() const;
    bool IsMaxLevel() const { return Level() >= MaxLevel(); }
    Ptr<XPLevelData> GetLevelData() const { return GetLevelDataAt(Xp); }
    Ptr<XPLevelData> GetLevelDataAt(int64_t xp) const;
    float LevelPct() const;
    float ExpCurve() const;
    double LevelGrowth() const;
    double EvoFactor() const;
    int GetStat(WrestlerStat stat) const;
    int GetStatForGemType(GemType color) const;
    int HP() const { return GetStat(WrestlerStat::HP); }
    int ATK() const { return GetStat(WrestlerStat::ATK); }
    int PWR() const { return GetStat(WrestlerStat::PWR); }
    int AGI() const { return GetStat(WrestlerStat::AGI); }
    int TEC() const { return GetStat(WrestlerStat::TEC); }
    int RES() const { return GetStat(WrestlerStat::RES); }
    int CHT() const { return GetStat(WrestlerStat::CHT); }
    int RCV() const { return GetStat(WrestlerStat::RCV); }
    int LCK() const { return GetStat(WrestlerStat::LCK); }
    int LOOT() const;
    int CritGemChance() const { return GetStat(WrestlerStat::CritGemChance); }
    int CritMoveChance() const { return GetStat(WrestlerStat::CritMoveChance); }
    int CritGemDmg() const { return GetStat(WrestlerStat::CritGemDmg); }
    int CritMoveDmg() const { return GetStat(WrestlerStat::CritMoveDmg); }
    int DodgeGemChance() const { return GetStat(WrestlerStat::DodgeGemChance); }
    int DodgeMoveChance() const { return GetStat(WrestlerStat::DodgeMoveChance); }
    int TalentScoreStats() const;
    int TalentScoreCards() const;
    int TalentScoreRune() const { return 0; } // runes count for nothing
    int Talent() const;
    void SetMaxTalentOnWrestler(); // for previews
    int ESBonus() const;           // entourages in which its belt lets it stand beyond the first
    int MaxES() const { return ESBonus() + 1; }
    int AvailableESSlot() const { return MaxES() - traineeIds.Count(); }
    bool HasBonusSlot() const { return ESBonus() > 0; }
    void UpdateActiveBuffs();
    static float CalculateStatBonus(const WrestlerItem& wrestler, WrestlerStat stat); // of its badges
    void UpdatePerkEffect(bool isOpp);
    void UpdateHealthInfo(bool isOpp);

    // ---- WrestlerHealth: computed from the stored values; a question may end an injury or a regeneration
    bool SetCurrentHP(int hp); // whether that is full health
    int GetCurrentHP();
    bool IsInjured();
    bool isDefeatedFF();
    int64_t GetRecoveryTimeFromInjury() const;
    uint32_t GetTimeOfRecovery() const;
    int64_t GetTimeUntilRecoveryFromInjury() const;
    int GetTimeUntilFullHealth();
    void RecoveryFromInjury(int hp);

    // ---- WrestlerEvolution: rungs, tokens, posters, shards and hollow stars
    std::string GetOriginalWrestlerID() const;
    int GetEvoMaxRarity() const;
    bool GetNextTierAndRarity(WrestlerTier& tier, int& rarity) const; // whether it stands at its highest
    static std::string GetWrestlerIDWithSSGroupTierRarity(std::string_view groupID, int rarity, WrestlerTier tier);
    std::string GetWrestlerIDWithSSGroupTierRarity(int rarity, WrestlerTier tier) const;
    std::string GetWrestlerIDWithSSGroupTierRarity(int rung) const;
    static std::string GetLowestWrestlerIDOnSSGroup(std::string_view groupID);
    static std::string GetHighestWrestlerIDOnSSGroup(std::string_view groupID);
    std::string GetEvoMaxWrestlerID() const;
    bool CanAwakening() const;
    bool CanEvolve() const;
    bool IsAwakeningAvailable() const;
    bool IsEvoAvailable() const;
    bool IsEvoRequiredTokenMeet() const;
    Ptr<WrestlerItem> CreateNextSS(bool maxTalent) const;
    void SetEvoLevel();   // takes the row of the next rung, on this device only
    int MaxOutWrestler(); // for previews; its talent then
    bool CanFuse(const PosterData& poster) const;
    bool CanFuse() const;
    Ptr<PosterData> GetFusePoster() const;
    Ptr<PosterData> GetRecruitPoster() const;
    bool CanFuseOrRecruitByShard() const;
    int GetAmountOfShard() const;
    int GetIntRarity() const;
    bool IsPlayerHas() const;
    int GetAmountOfShardToFuseOrRecruit() const;
    int GetShardTargetRairity() const;
    WrestlerTier GetShardTargetTier() const;
    Ptr<WrestlerItem> GetShardTargetWrestlerItem() const;
    void SetShardProgressBar(ProgressBar& bar, bool colored) const;
    void SetShardProgressBar(
        ProgressBar& fuseBar, SceneObject& fuseButton, ProgressBar& amountBar, SceneObject& amountButton, bool canFuse) const;
    int HollowRarity() const;
    bool IsHasHollowRarity() const { return HollowRarity() > 0; }
    std::string HSF_CurrencyID() const;
    Ptr<CurrencyData> HSF_CurrencyData() const;
    int64_t TotalHSFCurrency() const;
    int64_t GetTotalHSFCurrency(std::string_view currencyID) const;
    int64_t HSF_RequirementToFillUp(int blankStars) const;
    int MaxHollowStarCanFill() const;
    int CalculateHollowStarWillFillUp(int hollowStar) const { return hollowStar - StartedRarity; }
    bool CanFillUpHollowStar(int blankStars) const { return MaxHollowStarCanFill() >= blankStars; }

    // ---- WrestlerEntourage: trainers, mentors, trainees
    bool isTrainer() const; // may stand in an entourage
    void ResetTrainerSlot();
    int GetTrainerCount() const;
    Ptr<Trainer> GetTrainerAt(int slot) const;
    Ptr<WrestlerItem> GetTrainerWrestlerAt(int slot) const;
    int GetUnlockedTrainerSlotCount() const;
    List<std::string> GetTrainerIDs() const;
    int FindTrainerIndex(std::string_view groupID) const;
    std::string TraineeID() const;
    Ptr<WrestlerItem> GetTrainee() const;
    List<Ptr<WrestlerItem>> GetListTrainee() const;
    bool IsTrainee(const WrestlerItem& wrestler) const;
    void ForgetTrainees();
    bool IsUnlockedMentorFeature() const;
    Ptr<Trainer> GetMentor() const;
    int64_t GetCostToSetNewTrainer(const Ptr<WrestlerItem>& selected) const;
    EntourageKind GetEntourageType() const;

    // ---- WrestlerClass: class, subclass, groups, what it may enter
    GemType GetMainGemType() const;
    int GetClassIndex() const;
    List<int> GetGemFocusList() const;
    Ptr<Sprite> GetClassGemSprite() const;
    static std::string GetClassName(GemType color);
    std::string GetClassName() const;
    static std::string_view GetClassLocID(GemType color);
    static std::string GetClassInfo(GemType color);
    std::string GetClassInfo() const;
    static std::string GetClassAndStyleInfo(GemType color, std::string_view style);
    std::string GetClassAndStyleInfo() const;
    static std::string GetSubclassName(std::string_view style);
    std::string GetSubclassName() const;
    Style GetSSSubClass() const;
    static std::string GetSubClassCurrencyID(Style style);
    std::string GetSubClassCurrencyID() const;
    Style GetAgainstStyle() const;
    std::string GetThemeColor() const; // six hexadecimal digits
    Ptr<EraAndStableData> GetClassData() const;
    Ptr<EraAndStableData> GetEraData() const;
    Ptr<EraAndStableData> GetTierData() const;
    Ptr<EraAndStableData> GetRarityData() const;
    bool IsMatchGender(GenderType gender) const;
    bool CanHeFightThisMatch(std::string_view requirement, GenderType gender, bool exact) const;
    bool CanHeFightThisMatch(const List<std::string>& requirements, bool matchAll) const;
    bool MatchCSSCondition(std::string_view condition) const;
    void UpdateRPSAdvantage(const List<Ptr<WrestlerItem>>& opponents);

    // ---- WrestlerLooks: skins and what follows from them
    void EquipSkin(std::string_view skinVisualID); // empty: the group's own
    void EquipOpponentSkin(std::string_view skinVisualID) { EquipSkin(skinVisualID); }
    bool IsAcquiredSkin(const SkinVisualData& visual) const;
    bool IsAcquiredSkin(const SkinData& skin) const;
    bool IsEquipedSkinVisualDefault() const;
    std::string PortraitTexture() const;
    std::string PortraitTextureODL() const;
    std::string PortraitTextureBig() const;
    std::string SkinIcon() const;
    std::string IntroWrestlerAnimator() const;
    std::string IntroProp() const;
    std::string IntroLights() const;
    std::string IntroFX() const;
    std::string Template() const;
    std::string EntranceTemplate() const;
    std::string GetSortLetter() const;

    // ---- WrestlerScaling: what makes foes of the campaign stronger than their row
    Ptr<StatScalingData> statScalingData;
    int scaleMaxHP = 0;
    PerGem<int> scaleGemDmg;
    int scaleMoveDodge = 0, scaleGemDodge = 0, scaleGemCritHit = 0, scaleMoveCritHit = 0, scaleGemCritRate = 0, scaleMoveCritRate = 0;
    PerGem<int> scaleGemDefFlatValue, scaleGemDefPercentValue, scaleMoveDefFlatValue, scaleMoveDefPercentValue; // None: every colour
    void ResetScalingData();
    void PopulteScalingData(const QuestLoadoutData& loadout);
    bool isStatScaling() const;
    int BaseHPToCalculateShield() const { return HP(); }
    void ApplyScaleGemDefValue(float& value, GemType color, bool percent) const;
    void ApplyScaleMoveDefValue(float& value, GemType color, bool percent) const;
    void ApplyScaleGemDefValue(BuffData& buff) const;
    void ApplyScaleMoveDefValue(BuffData& buff) const;
    const List<Ptr<BossAttributeData>>& GetListBossAttributeData();

    // ---- WrestlerPosters: moment posters, and the lock of the faction boss
    List<Ptr<MomentPosterItem>> GetMomentPosterRelatedToWrestler() const;
    List<Ptr<MomentPosterItem>> GetMomentPostersAffectToWrestler() const;
    List<Ptr<MomentPosterItem>> GetActiveMomentPostersAffectToWrestler() const;
    List<Ptr<MomentPosterBoostItem>> GetActivatedMomentPosterBoosts() const;
    List<Ptr<MomentPosterBoostItem>> GetMomentPosterBoostsByGameMode(MomentPosterGameMode mode) const;
    bool HasNoBenefitFromMomentPoster() const;
    bool HasContributedForMomentPosterRarityUp(const MomentPosterItem& poster) const;
    bool IsLockInFactionBossLineup() const;
    bool ShouldWarningSSInFBLineUp() const;
    bool ShouldLockSSInFBLineUp() const;

    // ---- WrestlerMoves
    struct AbilityResult {
        Ptr<AbilityItem> ability;
        Ptr<WrestlerItem> wrestler; // that has it: this one, or one of its group with more stars
        bool unlocked = false;
        int unlock_rarity = 0;
    };
    Ptr<AbilityItem> GetAbility(std::string_view id) const;
    int GetAbilityLevel(std::string_view id) const;
    int GetAbilityXP(std::string_view id) const;
    bool SetAbilityLevel(std::string_view id, int level);
    bool SetAbilityXP(std::string_view id, int xp);
    bool IsInnateCardUnlocked(const AbilityItem& ability) const;
    int GetInnateCardUnlockLevel(const AbilityItem& ability) const; // -1 when it isn't one
    bool IsPassiveAbilityUnlocked(const AbilityItem& ability) const;
    int GetPassiveAbilityUnlockLevel(const AbilityItem& ability) const;
    bool HasAbilityColorEquipped(GemType color, bool& hasNonMinLevel, bool& hasNonMaxLevel) const;
    bool HasAbilityGemModifierEquipped(GemModifier modifier) const;
    int GetUnlockedAbilityCount() const;
    bool IsAllMovesAtMaxLevel() const;
    bool IsMoveUpgradeAvailable() const;
    bool IsMoveUpgradeAvailable(const Ptr<AbilityItem>& ability) const;
    List<AbilityResult> GetAllAbilities(int rarityToGet = -1);
    List<AbilityResult> GetUnlockedAbilities();

    // ---- WrestlerCapabilities: what its moves can do
    bool CanTriggerBattleScoring(const List<Ptr<BattleScoreData>>& rules);
    bool CanTriggerScore(const BattleScoreData& rule);
    bool CanTriggerMove(const List<BossAttributeFilterInfo>& filters);
    bool CanTriggerMove(const BossAttributeFilterInfo& filter);
    // Whether a move creates or destroys gems of that colour or modifier; None asks for any.
    bool HasGemColorCreatorMove(GemType color);
    bool HasGemColorDestroyMove(GemType color);
    bool HasGemModCreateMove(GemModifier modifier);
    bool HasGemModDestroyMove(GemModifier modifier);
    // Whether it has such a move of that colour; None asks for any.
    bool HasColorMove(GemType moveColor);
    bool HasBleedMove(GemType moveColor);
    bool HasSubmissionMove(GemType moveColor);
    bool HasStunMove(GemType moveColor);
    bool HasFinisherMove(GemType moveColor);
    bool HasHealMove();

    // ---- WrestlerCaps: which caps its boosts would reach in the coming battle, and boss breakers
    void UpdateWrestlerInfoBeforeCap(bool isOpp);
    void UpdateGemInfoCap(bool isOpp);
    void UpdateMoveCap(bool isOpp);
    void UpdateRainbowCap();
    void UpdateDebuffAndModGemCap(bool isOpp);
    bool IsBeenCap() const { return !effectCapDesDic.empty(); }
    void UpdateBossBreaker(std::string_view bossBreakerID, int level);
    void EquipBossBreaker(std::string_view bossBreakerID);

private:
    WrestlerItem();
    void StartWith(Ptr<WrestlerData> row);
    void Deserialize(const Value& record);
    void ReadMoves(const Value& record);
    void ReadEntourage(const Value& record);
    void ReadSkins(const Value& record);
    void SaveInnateCardsToDict(ValueMap& record);
    void SavePassiveAbilityToDict(ValueMap& record);
    void SaveTrainersToDict(ValueMap& record) const;
    void PreviewMoveEffect(AbilityItem& move, bool isOpp, const BuffList* buffs);
    const List<Ptr<AbilityItem>>& GetUnlockedMoves();

    std::string m_traineeID; // as the server last sent it, perhaps several
    std::optional<List<Ptr<BossAttributeData>>> m_bossAttributes;
    std::optional<List<Ptr<AbilityItem>>> m_unlockedAbilities; // as of the first question
    int m_unlockedRarity = 0;
};
