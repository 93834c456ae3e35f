#pragma once
#include "data/DataManager.h"
#include "engine/core/Value.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

class MentorItemData;
enum class BattleMode : int;
enum class BuffDurationType : int;
struct TrainerFlatBufferDataRaw;

// One buff that a superstar gives to those in whose entourage it stands, for a range of its talent.
class TrainerData : public FlatRow<TrainerFlatBufferDataRaw> {
public:
    using EntourageType = EntourageKind;
    ENUM_IN_CLASS(TrainerType, User = 1, AI, Both) // whose superstars it helps; bits
    ENUM_IN_CLASS(SupportType, Other = 0, Scg, All)
    ENUM_IN_CLASS(MentorBoostType, ShowdownScore = 0, FactionFeudScore, StipulationScore, Currency)
    // Of a candidate in the lists from which trainers are chosen.
    ENUM_IN_CLASS(TrainerState, Current = 0, Available, Set, InTrain, Loot, NoEffect, SetInAnotherSlot, NoBuff, NotAvailable)

    std::string_view SSGroup() const; // of the one who gives it
    int minTalentScore() const;
    int maxTalentScore() const; // the largest number: no limit
    bool IsForTalent(int talent) const { return minTalentScore() <= talent && talent <= maxTalentScore(); }
    EntourageKind entourageType() const;
    TrainerType trainerType() const;
    SupportType TrainerSupportType() const;

    std::string_view BuffID() const; // what it does; names the texts, too
    std::string_view param1() const; // a gem type, gem modifier or move type, or a currency
    float param2() const;            // its strength
    float param3() const;
    GemType classGemType() const; // the class that it helps or weakens
    std::string_view moveType() const;
    std::string_view moveName() const;
    int numberTarget() const;
    BuffDurationType durationType() const;
    int durationNumb() const;
    bool mitigating() const;

    MentorBoostType MentorCollectionID() const;
    std::string MentorCollectionName() const;
    Ptr<CurrencyData> GetMentorBoostCurrencyData() const;
    // "SoftCurrency:500". False, with no currency and -1, for a text that is not two such pieces.
    static bool ParseContractBreakCost(std::string_view text, Ptr<CurrencyData>& currency, int& amount);
};

// The buffs of a group from one talent on.
struct TrainerBuffs {
    int Talent = 0;
    BuffList Buffs;

    void AddBuff(const Ptr<BuffData>& buff); // unless it has one of that id
};

class TrainerDataManager : public DataManager<TrainerData> {
    BINARY_TABLE_MANAGER(TrainerDataManager)
public:
    using TrainerType = TrainerData::TrainerType;
    enum class Order { OfTable, ByTalent }; // the ones for the highest talent first

    // A group's rows: in the table's order, and by their lowest talent once its tiers have been listed.
    const List<Ptr<TrainerData>>& GetTrainerBuffs(std::string_view groupID);
    // Those of them for mentors, always in the table's order.
    const List<Ptr<TrainerData>>& GetMentorBuffs(std::string_view groupID);

    // ---- What members of an entourage give. Each call makes new buffs.
    BuffList GetActiveBuffsAsTrainer(std::string_view groupID, int talent, Order order);
    BuffList GetActiveBuffsAsTrainerR30(std::string_view groupID, int talent, EntourageKind kind, Order order);
    BuffList GetActiveBuffAsTrainer(const WrestlerItem& wrestler, Order order);
    BuffList GetActiveBuffsAsTrainer(const Trainer& trainer, Order order);
    BuffList GetActiveBuffForTrainers(const List<Ptr<Trainer>>& trainers, Order order);
    BuffList GetActiveBuff(const WrestlerItem& wrestler, Order order); // of its whole entourage
    static BuffList GetFilteredBuff(const BuffList& buffs, TrainerType type);
    // Orders for sorting: those for the highest talent first, or last.
    static bool CompareBuff(const Ptr<BuffData>& a, const Ptr<BuffData>& b);
    static bool CompareBuffReverse(const Ptr<BuffData>& a, const Ptr<BuffData>& b) { return CompareBuff(b, a); }
    static bool CompareTrainerBuffs(const TrainerBuffs& a, const TrainerBuffs& b) { return a.Talent < b.Talent; }
    static bool CompareTrainerData(const Ptr<TrainerData>& a, const Ptr<TrainerData>& b); // the lowest talent first
    // At which talents something changes, and what holds from there; only what helps that type.
    List<TrainerBuffs> GetTrainerBuffList(const WrestlerItem& wrestler, TrainerType type);
    List<TrainerBuffs> GetEntourageBuffList(std::string_view groupID, TrainerType type, EntourageKind kind);
    // Whether a superstar's buffs would change anything for another one.
    bool GetBuffEffectiveness(const WrestlerItem& supporter, const WrestlerItem& supported);
    static bool GetMoveBuffEffectiveness(const WrestlerItem& wrestler, const BuffList& buffs, bool checkLose);
    // What it gives in such a place at its talent, else the first that it can give there, else none.
    Ptr<TrainerData> GetTrainerData(const WrestlerItem& wrestler, EntourageKind kind);
    // N for "Trainer:N", else -1.
    static int GetRequiredTrainerCountForMatch(std::string_view requirement);

    // ---- Mentors bring more score or currency.
    bool IsMentor(std::string_view groupID);
    Ptr<TrainerData> GetMentorData(std::string_view groupID, int talent);
    Ptr<TrainerData> GetMentorData(const Ptr<Trainer>& mentor);
    static bool IsMentorEffectiveOnSS(const WrestlerItem& wrestler, const TrainerData& mentor); // it helps that class
    // Whether the next battle has the score or the currency that it raises.
    static bool CanMentorAffectCurrentMatch(const WrestlerItem& wrestler, const TrainerData& mentor, BattleMode mode);
    static bool CanGainMentorBonus(const WrestlerItem& wrestler, const TrainerData& mentor, BattleMode mode)
    {
        return IsMentorEffectiveOnSS(wrestler, mentor) && CanMentorAffectCurrentMatch(wrestler, mentor, mode);
    }
    // Whether the player owns one who would help the target, and whom the rest of the line-up can spare.
    bool HaveEligibleMentorForPrematch(const WrestlerItem& target, const List<Ptr<WrestlerItem>>& lineup);
    List<Ptr<MentorItemData>> GetAllMentor(); // owned ones, then all that the player could get
    List<Ptr<MentorItemData>> GetAllMentorCanEquip(const WrestlerItem& wrestler, bool checkBonus);
    List<Ptr<MentorItemData>> GetAllMentorForPrematch(const WrestlerItem& wrestler) { return GetAllMentorCanEquip(wrestler, true); }
    List<Ptr<WrestlerItem>> GetMentorListToEquip(const WrestlerItem& wrestler, const List<Ptr<WrestlerItem>>& candidates);
    bool CheckNewMentor(); // one could be recruited now
    static bool CanRecruitSS(const WrestlerItem& wrestler);
    static bool IsDeployedMentorData(); // there are places for mentors at all
    static bool IsDeployedMentorData(std::string_view slotSetID);
    // What the mentors of the line-up add to the score: a fraction. 0 in battles that don't count it.
    float GetMentorBonus(TrainerData::MentorBoostType type);
    float GetMentorBonusForStipulation() { return GetMentorBonus(TrainerData::MentorBoostType::StipulationScore); }
    float GetMentorBonusInBattle(TrainerData::MentorBoostType type);
    float GetMentorBonusInBattleForStipulation() { return GetMentorBonusInBattle(TrainerData::MentorBoostType::StipulationScore); }

    Value MentorStats = ValueMap(); // by group: what the server has counted

protected:
    void Clear() override;
    void PostLoad() override;

private:
    List<TrainerBuffs> GetTiers(std::string_view groupID, TrainerType type, std::optional<EntourageKind> kind);

    Map<std::string_view, List<Ptr<TrainerData>>> m_byGroup, m_mentorsByGroup;
};
