#pragma once
#include "battle/rules/BoostQuery.h"
#include "battle/rules/GeneratePerkDetail.h"
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"
#include <array>
#include <optional>

class BoostItem;
class FlagManager;
class PlayerState;
class WrestlerData;
class WrestlerItem;
enum class FlagEffectType : int;

// Knows every buff of both sides and what numbers become by them: before a battle for previews, in it for displays.
// The battle server computes for itself. A superstar whose sums reach a cap finds the cap's text in its effectCapDesDic.
// A source file for each topic: the headings below are their names.
class BoostController : public Singleton<BoostController> {
    COMPONENT(BoostController, Singleton<BoostController>)
public:
    using Team = List<Ptr<WrestlerItem>>;
    using Boosts = List<Ptr<BoostItem>>;
    using Buffs = Map<std::string, Ptr<BuffData>>; // of one superstar, in their order
    using BuffsByGroup = Map<std::string, Buffs>;

    Boosts legal_boosts; // of events, and the player's for one battle
    Boosts p1_boosts;    // all that the player's line-up brings, each once

    // ---- BoostSources: which boosts and buffs a superstar has
    void InitLegalBoosts();
    void SaveOneTimeBoosts(Boosts& boosts);
    void UpdateLegalBoosts(); // leaves those for the kind of battle that comes
    Boosts GetWrestlerBoosts(
        const WrestlerItem& wrestler, bool isFeudOrFightCard, bool isOpponent, const Ptr<FlagManager>& flags, FlagEffectType mode) const;
    // What the slot that it fills brings; nothing outside that kind of battle.
    static List<std::string> GetFeudBoostIDs(const WrestlerItem& wrestler, bool isOpponent);
    static List<std::string> GetFightCardBoostIDs(const WrestlerItem& wrestler);
    static BuffList GetBeltBuffs(const WrestlerItem& wrestler, bool isOpponent); // in a feud also of the member whom the player has claimed
    static std::string GetBoostNameByID(std::string_view id);                    // a text key
    void UpdateBuffs_R39(Buffs& buffs, const BuffList& added, bool isOpponent);

    // ---- BoostController: the buffs of both sides
    void UpdatePreviewBoosts(const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& opponentFlags);
    void SetPreviewBoosts(PlayerType side, const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags);
    void SetOpponentPreviewBuffR46(const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags);
    void UpdateFightBoosts(); // at the entrance and after each tag

    // None without buffs of that side and group.
    std::optional<BuffList> GetPreviewBuffs(PlayerType side, std::string_view groupID) const;
    std::optional<BuffList> GetCurrentBuffsInBattle(PlayerType side) const; // of the one in the ring
    BuffList BuffsFor(PlayerType side, WrestlerItem* wrestler);
    static int GetBoostCountOfWreslter(const WrestlerItem& wrestler, bool isOpponent, bool usedInInvasion);
    Ptr<BuffData> GetPlayerKickoutDmgIncBuff(PlayerType side) const;
    Ptr<BuffData> GetOpponentKickoutDmgDecBuff(PlayerType side) const;
    Ptr<BuffData> GetOpponentReduceModifiedGemStrengthBuff(const PlayerState& combatant, GemModifier modifier, bool findAll) const;
    Ptr<BuffData> GetOpponentReduceSubmissionMoveDurationhBuff(const PlayerState& combatant) const;
    Ptr<BuffData> GetSCGTurnChangeAfterOpponentBuff(const PlayerState& combatant, BuffEffectType effect) const;
    bool ApplyBleedImmunity(PlayerType side) const;
    bool ApplyStunImmunity(PlayerType side) const;

    void CheckProcbaseOnBeginTurn(PlayerType side, bool show);
    // Steps of a boss battle; what does not fit is ignored. A buff is "id,side,buff id,strength,target": "7,0,Gem_Dmg_Perc,20,Red".
    void UpdateBoosBreakerBuff(const std::string& step); // all of them, with ";" between
    void AddBossBreakerBuff(const std::string& step);
    void UpdateBossBreakerReduceDebuffEffect(const std::string& step); // "side,percent": so much less do debuffs take from that side

    // ---- BoostSums: what numbers become. All are rounded up.
    // After the buffs of both sides, capped.
    int GetBoostedTotalValue(WrestlerItem* wrestler, const BoostQuery& query);
    // After the buffs of one list alone. `reducesTurns` is set when a buff shortens the countdown whose turns stand in `slot`.
    static BoostEffect GetBoostPreviewEffectR15(const BuffList& buffs, const BoostQuery& query, int slot = 0, bool* reducesTurns = nullptr);
    // After the superstar's own boosts as well, capped. Perks are all buffs but those of trainers; `detail` learns of those
    // that create gems.
    BoostEffect GetBoostEffectR15(WrestlerItem& wrestler, const BuffList& buffs, const BoostQuery& query, bool withPerks,
        std::optional<GeneratePerkDetail>& detail, int slot = 0, bool* reducesTurns = nullptr) const;
    static bool IsBoostPreviewActiveLose(const BuffList& buffs, const BoostQuery& query);
    static std::array<int, 4> ApplyModifyRestrictedRandomForPreview(const BuffList& buffs, std::array<int, 4> values, BoostQuery query);

    // These fill in the query's sides, effect and input. A class advantage is in percent.
    float ApplyDamage(PlayerType side, float damage, int classAdvantage, BoostQuery query);
    float GetWrestlerDamageBoost(WrestlerItem& wrestler, float damage, int classAdvantage, bool isOpponent, BoostQuery query);
    int ApplyMoveDamage(PlayerType side, int damage, BoostQuery query);
    float ApplySubmissionDamage(PlayerType side, float damage, GemType color);
    int ApplyModTurnCount(PlayerType side, int turns, BoostQuery query);
    float ApplyInitialDropRate(WrestlerItem& wrestler, float weight, GemType color);
    float ApplyCapDropRate(PlayerType side, float weight, GemType color, WrestlerItem& wrestler);
    // Without the move's colour, only reductions for all moves count.
    int ApplyAbilityCostReduce(const WrestlerData& wrestler, int cost, GemType moveColor = GemType::None);
    int ApplyAbilityCostReduce(WrestlerItem& wrestler, PlayerType side, int cost, GemType moveColor); // both sides may have that row

    int GetWrestlerHealthBoost(WrestlerItem& wrestler, bool max, bool isOpponent, bool useFunction);
    static void GetWrestlerHealthWithTrainerBuffR15(WrestlerItem& wrestler, int& current, int& maximum, bool viewOnly);

private:
    struct Side {
        BuffsByGroup preview, battle, bench; // the last of those who wait their turn, worked out when asked for
        Buffs bossBreakers;
        double debuffReduction = 0;
        Ptr<BuffData> extraTurn;
    };
    Side& Of(PlayerType side) { return m_sides[size_t(side)]; }
    const Side& Of(PlayerType side) const { return m_sides[size_t(side)]; }

    Buffs Collect(WrestlerItem& wrestler, PlayerType side, const Team& opponents, bool isFeudOrFightCard, const Ptr<FlagManager>& flags);
    Buffs CollectForBattle(WrestlerItem& wrestler, PlayerType side);
    void UpdatePlayerBoosts(const Team& team, bool isFeudOrFightCard);
    Ptr<BuffData> FindInBattle(PlayerType side, BuffEffectType effect) const;
    Ptr<BuffData> FindAgainst(const PlayerState& combatant, BuffEffectType effect, std::optional<GemModifier> modifier) const;
    void ReadBossBreakerBuff(std::string_view text);
    int Boosted(WrestlerItem* wrestler, const BoostQuery& query, int classAdvantage);

    Side m_sides[2];
    Boosts m_fightCardBoosts, m_trophyBoosts;
};
