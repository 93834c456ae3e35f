#pragma once
#include "battle/rules/BoostQuery.h"
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include <array>

class BoostItem;
class FlagManager;
class PlayerState;
class WrestlerData;
class WrestlerItem;

// Knows every buff of both sides and what numbers become by them: before a battle for previews, in it for displays.
// The battle server computes for itself. The first caller of a new cap finds its text in the superstar's effectCapDesDic.
class BoostController : public Singleton<BoostController> {
    COMPONENT(BoostController, Singleton<BoostController>)
public:
    using Team = List<Ptr<WrestlerItem>>;

    List<Ptr<BoostItem>> legal_boosts; // those that count in the coming battle
    List<Ptr<BoostItem>> p1_boosts;    // the player's

    void InitLegalBoosts();
    void SaveOneTimeBoosts(List<Ptr<BoostItem>>& boosts);
    void UpdateLegalBoosts();
    void UpdatePreviewBoosts(const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& opponentFlags);
    void SetPreviewBoosts(PlayerType side, const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags);
    void SetOpponentPreviewBuffR46(const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags);
    void UpdateFightBoosts();
    void UpdateBuffs_R39(Map<std::string, Ptr<BuffData>>& buffs, const BuffList& added, bool isOpponent);

    // None without buffs of that side and group.
    std::optional<BuffList> GetPreviewBuffs(PlayerType side, std::string_view groupID);
    std::optional<BuffList> GetCurrentBuffsInBattle(PlayerType side);
    List<Ptr<BoostItem>> GetWrestlerBoosts(
        WrestlerItem& wrestler, bool isFeudOrFightCard, bool isOpponent, const Ptr<FlagManager>& flags, int flagEffectType);
    int GetBoostCountOfWreslter(WrestlerItem& wrestler, bool isOpponent, bool usedInInvasion);
    List<std::string> GetFeudBoostIDs(WrestlerItem& wrestler, bool isOpponent);
    List<std::string> GetFightCardBoostIDs(WrestlerItem& wrestler);
    std::string GetBoostNameByID(std::string_view id);
    Ptr<BuffData> GetPlayerKickoutDmgIncBuff(PlayerType side);
    Ptr<BuffData> GetOpponentKickoutDmgDecBuff(PlayerType side);
    Ptr<BuffData> GetOpponentReduceModifiedGemStrengthBuff(const PlayerState& combatant, GemModifier modifier, bool findAll);
    Ptr<BuffData> GetOpponentReduceSubmissionMoveDurationhBuff(const PlayerState& combatant);
    Ptr<BuffData> GetSCGTurnChangeAfterOpponentBuff(const PlayerState& combatant, BuffEffectType effect);
    bool ApplyBleedImmunity(PlayerType side);
    bool ApplyStunImmunity(PlayerType side);

    void CheckProcbaseOnBeginTurn(PlayerType side, bool show);
    void UpdateBoosBreakerBuff(std::string_view step);
    void AddBossBreakerBuff(std::string_view step);
    void UpdateBossBreakerReduceDebuffEffect(std::string_view step);

    // A number after all buffs that apply to it, rounded up and capped.
    int GetBoostedTotalValue(WrestlerItem* wrestler, const BoostQuery& query);
    // After the buffs of one list alone. `reducesTurns` is set when a buff that shortens a countdown applies to the value in `slot`.
    BoostEffect GetBoostPreviewEffectR15(const BuffList& buffs, const BoostQuery& query, int slot = 0, bool* reducesTurns = nullptr);
    // After the superstar's own boosts as well; with perks, `detail` learns of those that create gems.
    BoostEffect GetBoostEffectR15(WrestlerItem& wrestler, const BuffList& buffs, const BoostQuery& query, bool withPerks,
        std::optional<GeneratePerkDetail>& detail, int slot = 0, bool* reducesTurns = nullptr);
    bool IsBoostPreviewActiveLose(const BuffList& buffs, const BoostQuery& query);

    // For the side's superstar in the running battle; what the query leaves open is filled in.
    float ApplyDamage(PlayerType side, float damage, int classAdvantage, BoostQuery query);
    float GetWrestlerDamageBoost(WrestlerItem& wrestler, float damage, int classAdvantage, bool isOpponent, BoostQuery query);
    int ApplyMoveDamage(PlayerType side, int damage, BoostQuery query);
    float ApplySubmissionDamage(PlayerType side, float damage, GemType color);
    int ApplyModTurnCount(PlayerType side, int turns, BoostQuery query);
    float ApplyInitialDropRate(WrestlerItem& wrestler, float weight, GemType color);
    float ApplyCapDropRate(PlayerType side, float weight, GemType color, WrestlerItem& wrestler);
    int ApplyAbilityCostReduce(const WrestlerData& wrestler, int cost);
    std::array<int, 4> ApplyModifyRestrictedRandomForPreview(const BuffList& buffs, std::array<int, 4> values, const BoostQuery& query);

    int GetWrestlerHealthBoost(WrestlerItem& wrestler, bool max, bool isOpponent, bool useFunction);
    void GetWrestlerHealthWithTrainerBuffR15(WrestlerItem& wrestler, int& current, int& maximum, bool viewOnly);

private:
    using Buffs = Map<std::string, Ptr<BuffData>>; // by where each comes from, in their order
    struct Side {
        Map<std::string, Buffs> preview, battle; // by superstar group
        Ptr<BuffData> extraTurn;
    };
    Side& Of(PlayerType side) { return m_sides[size_t(side)]; }
    Buffs Collect(WrestlerItem& wrestler, PlayerType side, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags);
    BuffList BuffsFor(PlayerType side, WrestlerItem* wrestler);
    Ptr<BuffData> FindInBattle(PlayerType side, BuffEffectType effect);
    Ptr<BuffData> FindAgainst(const PlayerState& combatant, BuffEffectType effect, const GemModifier* modifier);
    WrestlerItem* InRing(PlayerType side) const;
    float Boosted(WrestlerItem* wrestler, const BoostQuery& query, float addedPercent);

    Side m_sides[2];
    List<Ptr<BoostItem>> m_fightCardBoosts;
};
