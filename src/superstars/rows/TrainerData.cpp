/*
 * Turns table rows of buffs, each with a band of talents, into the buffs that an entourage member
 * gives, and judges whether they would help someone. Loading indexes the rows by group; a query
 * looks up a group, keeps the rows whose band holds the talent and makes a new BuffData from each,
 * sorted on request. The tier lists run the same query once for each talent at which something
 * changes. The effectiveness check runs it for the supporter and tests the result against the
 * other superstar's moves and class. The index by group is shared state: listing tiers reorders it
 * for later callers.
 */
#include "superstars/rows/TrainerData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/Trainer_generated.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include <algorithm>

FLAT_TABLE(54, TrainerDataManager, "db_Trainer.bin", TrainerFlatBuffer, ID)

static std::string_view Or(const flatbuffers::String* text, std::string_view otherwise)
{
    // FlatBuffers gives a null pointer for an absent string, so that is tested before the size;
    // absent and empty text both yield the fallback.
    return text && text->size() ? View(text) : otherwise;
}

std::string_view TrainerData::SSGroup() const { return View(raw->A()); }
int TrainerData::minTalentScore() const { return raw->B(); }
int TrainerData::maxTalentScore() const { return raw->C(); }
EntourageKind TrainerData::entourageType() const { return EntourageKind(raw->Et()); }
TrainerData::TrainerType TrainerData::trainerType() const { return Parse(View(raw->D()), TrainerType::Both); }
TrainerData::SupportType TrainerData::TrainerSupportType() const
{
    return IsDefined(SupportType(raw->Sc())) ? SupportType(raw->Sc()) : SupportType::Other;
}
std::string_view TrainerData::BuffID() const { return View(raw->E()); }
std::string_view TrainerData::param1() const { return View(raw->F()); }
float TrainerData::param2() const { return raw->G(); }
float TrainerData::param3() const { return raw->I(); }
GemType TrainerData::classGemType() const
{
    // The fallback for a class that does not parse depends on the kind: Rainbow for mentors, None
    // for the rest.
    return Parse(View(raw->K()), entourageType() == EntourageKind::Mentor ? GemType::Rainbow : GemType::None);
}
std::string_view TrainerData::moveType() const { return Or(raw->Mt(), "AllMoveType"); }
std::string_view TrainerData::moveName() const { return Or(raw->Mn(), "AllMoveName"); }
int TrainerData::numberTarget() const { return raw->Nt(); }
BuffDurationType TrainerData::durationType() const { return Parse(View(raw->Dt()), BuffDurationType::Hit); }
int TrainerData::durationNumb() const { return raw->Dn(); }
bool TrainerData::mitigating() const { return raw->Mitigating() == 1; }

TrainerData::MentorBoostType TrainerData::MentorCollectionID() const
{
    // Score boosts are told by their BuffID alone; every other id, even of a row that is no
    // mentor, comes out as Currency.
    if (BuffID() == "EM_Score_Showdown_Perc") return MentorBoostType::ShowdownScore;
    if (BuffID() == "EM_Score_Feud_Perc") return MentorBoostType::FactionFeudScore;
    if (BuffID() == "EM_Score_Stipulation_Perc") return MentorBoostType::StipulationScore;
    return MentorBoostType::Currency;
}
std::string TrainerData::MentorCollectionName() const
{
    // Indexed by MentorBoostType, so the keys must stay in the order of its values, from
    // ShowdownScore at 0 to Currency at 3.
    constexpr std::string_view keys[] = {"SHOWDOWN", "FEUD", "STIPULATION", "CURRENCY"};
    std::string name = ZQXLocalization::Get("!!R49_MENTOR_COLLECTION_" + std::string(keys[int(MentorCollectionID())]));
    Ptr<CurrencyData> currency = MentorCollectionID() == MentorBoostType::Currency ? GetMentorBoostCurrencyData() : nullptr;
    return currency ? ReplaceAll(name, "<currency>", currency->CurrencyName()) : name;
}
Ptr<CurrencyData> TrainerData::GetMentorBoostCurrencyData() const { return CurrencyDataManager::Instance().GetData(param1()); }

bool TrainerData::ParseContractBreakCost(std::string_view text, Ptr<CurrencyData>& currency, int& amount)
{
    const List<std::string> pieces = Split(text, ':');
    // Both outputs are reset before the check, so that a text such as "500" or "a:b:c" does not
    // leave the caller's old values in place.
    currency = nullptr;
    amount = -1;
    if (pieces.size() != 2) return false;
    currency = CurrencyDataManager::Instance().GetData(pieces[0]);
    TryParseNumber(pieces[1], amount);
    return true;
}

void TrainerDataManager::Clear()
{
    DataManager::Clear();
    // The maps hold pointers to the rows, under keys that are only views of text, so they have to
    // be emptied whenever the rows go.
    m_byGroup.clear();
    m_mentorsByGroup.clear();
    MentorStats = ValueMap();
}
void TrainerDataManager::PostLoad()
{
    for (const Ptr<TrainerData>& row : GetDatabase()) {
        m_byGroup.Make(row->SSGroup()).Add(row);
        // Mentor rows land in both indexes; the separate one keeps its order when GetTiers sorts
        // the other.
        if (row->entourageType() == EntourageKind::Mentor) m_mentorsByGroup.Make(row->SSGroup()).Add(row);
    }
}

static const List<Ptr<TrainerData>>& OrNone(const List<Ptr<TrainerData>>* rows)
{
    static const List<Ptr<TrainerData>> none;
    return rows ? *rows : none;
}
const List<Ptr<TrainerData>>& TrainerDataManager::GetTrainerBuffs(std::string_view groupID) { return OrNone(m_byGroup.Find(groupID)); }
const List<Ptr<TrainerData>>& TrainerDataManager::GetMentorBuffs(std::string_view groupID)
{
    return OrNone(m_mentorsByGroup.Find(groupID));
}

// ---- Buffs

void TrainerBuffs::AddBuff(const Ptr<BuffData>& buff)
{
    if (!Buffs.Any([&](const Ptr<BuffData>& known) { return known->BuffID == buff->BuffID; })) Buffs.Add(buff);
}

// Strict, as sorting requires: buffs of equal MinTalent count as equivalent, and the stable sort
// leaves them in the order they came in.
bool TrainerDataManager::CompareBuff(const Ptr<BuffData>& a, const Ptr<BuffData>& b) { return a->MinTalent > b->MinTalent; }
bool TrainerDataManager::CompareTrainerData(const Ptr<TrainerData>& a, const Ptr<TrainerData>& b)
{
    return a->minTalentScore() < b->minTalentScore();
}

static void Sort(BuffList& buffs) { std::ranges::stable_sort(buffs, TrainerDataManager::CompareBuff); }

// Makes a separate BuffData for each row that the predicate accepts, so a caller can change its
// buffs without altering another caller's list.
template <class P>
static BuffList MakeBuffs(const List<Ptr<TrainerData>>& rows, TrainerDataManager::Order order, P counts)
{
    BuffList buffs;
    for (const Ptr<TrainerData>& row : rows)
        if (counts(*row)) buffs.Add(New<BuffData>(*row));
    if (order == TrainerDataManager::Order::ByTalent) Sort(buffs);
    return buffs;
}

BuffList TrainerDataManager::GetActiveBuffsAsTrainer(std::string_view groupID, int talent, Order order)
{
    return MakeBuffs(GetTrainerBuffs(groupID), order, [&](const TrainerData& row) { return row.IsForTalent(talent); });
}
BuffList TrainerDataManager::GetActiveBuffsAsTrainerR30(std::string_view groupID, int talent, EntourageKind kind, Order order)
{
    return MakeBuffs(
        GetTrainerBuffs(groupID), order, [&](const TrainerData& row) { return row.IsForTalent(talent) && row.entourageType() == kind; });
}
BuffList TrainerDataManager::GetActiveBuffAsTrainer(const WrestlerItem& wrestler, Order order)
{
    return GetActiveBuffsAsTrainer(wrestler.Form->GroupID(), wrestler.Talent(), order);
}
BuffList TrainerDataManager::GetActiveBuffsAsTrainer(const Trainer& trainer, Order order)
{
    Ptr<WrestlerItem> wrestler = trainer.wrestler();
    if (!wrestler) return {};
    BuffList buffs = GetActiveBuffsAsTrainer(wrestler->Form->GroupID(), trainer.talent(), order);
    // Rarity and tier belong to the giver, not to the table row, so they are put on the new buffs
    // here; the queries by group id alone don't fill them in.
    for (const Ptr<BuffData>& buff : buffs) {
        buff->TrainerRarity = wrestler->Form->Rarity();
        buff->TrainerTier = wrestler->Form->Tier();
    }
    return buffs;
}
BuffList TrainerDataManager::GetActiveBuffForTrainers(const List<Ptr<Trainer>>& trainers, Order order)
{
    BuffList buffs;
    // Each trainer's buffs are taken unsorted and the whole is sorted once; sorting per trainer
    // would only leave one sorted run after another. Empty places are skipped.
    for (const Ptr<Trainer>& trainer : trainers)
        if (trainer) buffs.AddAll(GetActiveBuffsAsTrainer(*trainer, Order::OfTable));
    if (order == Order::ByTalent) Sort(buffs);
    return buffs;
}
BuffList TrainerDataManager::GetActiveBuff(const WrestlerItem& wrestler, Order order)
{
    return GetActiveBuffForTrainers(wrestler.Trainers, order);
}

BuffList TrainerDataManager::GetFilteredBuff(const BuffList& buffs, TrainerType type)
{
    BuffList found;
    // The types are bits: a buff for Both (3) passes for User (1) and for AI (2), while one for
    // User fails for AI, since 1 & 2 is 0.
    for (const Ptr<BuffData>& buff : buffs)
        if (buff->TrainerType & int(type)) found.Add(buff);
    return found;
}

List<TrainerBuffs> TrainerDataManager::GetTiers(std::string_view groupID, TrainerType type, std::optional<EntourageKind> kind)
{
    List<Ptr<TrainerData>>* rows = m_byGroup.Find(groupID);
    if (!rows) return {};
    // They stay sorted: a superstar below all bands is then shown with the row that it reaches first.
    std::ranges::stable_sort(*rows, CompareTrainerData);

    // A tier starts where a buff begins, or where one has just ended.
    List<TrainerBuffs> tiers;
    const auto startTierAt = [&](int talent) {
        if (!tiers.Any([&](const TrainerBuffs& tier) { return tier.Talent == talent; })) tiers.Add({.Talent = talent});
    };
    // With bands 1 to 5 and 3 to 8, both passing the filters, talents 1, 6, 3 and 9 are noted and
    // then sorted to 1, 3, 6, 9. The tier at 3 holds both buffs, and 9 is dropped at the end since
    // no band reaches it.
    for (const Ptr<TrainerData>& row : *rows) {
        if (row->trainerType() == TrainerType::AI || (kind && row->entourageType() != *kind)) continue;
        startTierAt(row->minTalentScore());
        // INT32_MAX stands for no limit, and adding 1 to it would overflow, which is undefined for
        // a signed int.
        if (row->maxTalentScore() < INT32_MAX - 1) startTierAt(row->maxTalentScore() + 1);
    }
    std::ranges::sort(tiers, CompareTrainerBuffs);

    for (TrainerBuffs& tier : tiers) tier.Buffs = GetFilteredBuff(GetActiveBuffsAsTrainer(groupID, tier.Talent, Order::ByTalent), type);
    tiers.RemoveIf([](const TrainerBuffs& tier) { return tier.Buffs.empty(); });
    return tiers;
}
List<TrainerBuffs> TrainerDataManager::GetTrainerBuffList(const WrestlerItem& wrestler, TrainerType type)
{
    return wrestler.Form ? GetTiers(wrestler.Form->GroupID(), type, std::nullopt) : List<TrainerBuffs>();
}
List<TrainerBuffs> TrainerDataManager::GetEntourageBuffList(std::string_view groupID, TrainerType type, EntourageKind kind)
{
    return GetTiers(groupID, type, kind);
}

// ---- Whether they would help

template <class P>
static bool AnyUnlockedMove(const WrestlerItem& wrestler, P matches)
{
    // Empty slots and moves without a Form are ruled out first, which lets the predicates use
    // move.Form unchecked.
    return wrestler.InnateCards.Any(
        [&](const Ptr<AbilityItem>& move) { return move && move->Form && wrestler.IsInnateCardUnlocked(*move) && matches(*move); });
}

// A debuff anywhere in the list counts as effective at once. Otherwise the unlocked moves are
// previewed with all the buffs together, and one that comes out as UP is enough; the preview text
// itself is not used.
bool TrainerDataManager::GetMoveBuffEffectiveness(const WrestlerItem& wrestler, const BuffList& buffs, bool checkLose)
{
    if (buffs.Any([](const Ptr<BuffData>& buff) { return buff->Type == BuffType::Debuff; })) return true;
    return AnyUnlockedMove(wrestler, [&](AbilityItem& move) {
        AbilityPreviewState state;
        move.GetParsedPreviewDescription({.next = &buffs, .upColor = "@mint", .downColor = "@short", .checkLose = checkLose}, state);
        return state == AbilityPreviewState::UP;
    });
}

// Decides by effect what the supported superstar must have for the buff to matter: an unlocked
// move of the right gem type, a matching main gem type, a script that the buff affects, or nothing
// at all. Where moves are previewed, the whole list is applied, so the answer there is about the
// list and not the single buff.
static bool Helps(const BuffData& buff, const BuffList& all, const WrestlerItem& wrestler)
{
    switch (buff.Effect) {
    case BuffEffectType::GemDamage:
        // The plain field tests stand before the previews, which parse a description for each move
        // and run twice at most, first without checkLose and then with it.
        return buff.Type == BuffType::Debuff || buff.Gem != GemType::None || buff.OnlyForGemCreatedBySnowfall ||
               buff.OnlyForGemCreatedBySmoke || TrainerDataManager::GetMoveBuffEffectiveness(wrestler, all, false) ||
               TrainerDataManager::GetMoveBuffEffectiveness(wrestler, all, true);
    case BuffEffectType::KickoutDmgIncSelf:
    case BuffEffectType::KickoutDmgDecOpponent:
    case BuffEffectType::Suppression:
    case BuffEffectType::ModifyRestrictedRandom:
    case BuffEffectType::ReduceMoveSCGTurn_Opp:
    case BuffEffectType::IncMoveSCGTurn_Self:
    case BuffEffectType::ReduceMoveSCGTurn_Self:
    case BuffEffectType::IncMoveSCGTurn_Opp: return true;
    case BuffEffectType::Health:
    case BuffEffectType::Charge:
    case BuffEffectType::StartCharge:
    case BuffEffectType::Droprate:
    case BuffEffectType::StartDroprate:
    case BuffEffectType::PinBarModifier:
    case BuffEffectType::TagCounterReduce:
    case BuffEffectType::ChanceToRegainHealth:
    case BuffEffectType::DangerPinBarModifier:
    case BuffEffectType::DamageCaping:
    case BuffEffectType::Thorns: return AnyUnlockedMove(wrestler, [&](const AbilityItem& move) { return move.Form->CType() == buff.Gem; });
    case BuffEffectType::GemEffectImprove:
        return AnyUnlockedMove(wrestler, [&](const AbilityItem& move) {
            const Ptr<TriggerScriptData>& script = move.Form->triggerScriptData();
            return script && script->IsAffectByReduceModGemStrengBuff(buff.ModGemType);
        });
    case BuffEffectType::Berserker: return wrestler.GetMainGemType() == buff.Gem;
    case BuffEffectType::MoveGenerateBuffOpp: return buff.ModGemType == GemModifier::SuperCountdown;
    case BuffEffectType::ReduceModifiedGemStrength:
    case BuffEffectType::ReduceSubmissionDuration: return wrestler.GetMainGemType() == buff.affectClassGemType;
    default: return TrainerDataManager::GetMoveBuffEffectiveness(wrestler, all, false);
    }
}
bool TrainerDataManager::GetBuffEffectiveness(const WrestlerItem& supporter, const WrestlerItem& supported)
{
    // Rows for the AI alone are filtered out here, so a supporter with nothing else has no effect.
    const BuffList buffs = GetFilteredBuff(GetActiveBuffAsTrainer(supporter, Order::ByTalent), TrainerType::User);
    return buffs.Any([&](const Ptr<BuffData>& buff) { return Helps(*buff, buffs, supported); });
}

Ptr<TrainerData> TrainerDataManager::GetTrainerData(const WrestlerItem& wrestler, EntourageKind kind)
{
    const int talent = wrestler.Talent();
    Ptr<TrainerData> first;
    for (const Ptr<TrainerData>& row : GetTrainerBuffs(wrestler.Form->GroupID())) {
        if (row->entourageType() != kind) continue;
        if (row->IsForTalent(talent)) return row;
        // Kept in case no band holds the talent: with bands from 3 and from 8 and a talent of 1,
        // the row from 3 is returned if it comes first.
        if (!first) first = row;
    }
    return first;
}

int TrainerDataManager::GetRequiredTrainerCountForMatch(std::string_view requirement)
{
    constexpr std::string_view start = "Trainer:";
    int count;
    // The prefix test must come first, since substr throws when its start lies beyond the end.
    // "Trainer:3" gives 3, while "Trainer:x" gives -1.
    return requirement.starts_with(start) && TryParseNumber(requirement.substr(start.size()), count) ? count : -1;
}
