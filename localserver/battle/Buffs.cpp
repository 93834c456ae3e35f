/*
 * Collects everything that strengthens a fighter into one list and works out what a number becomes
 * under it. Buffs::Read goes through the sources of one side, and a Reader appends an entry for
 * each that applies. Boost, Reduce and Total then sum the entries that fit a BuffQuery. Fit and
 * force are checked at each question, so a changed count of hits or triggers takes effect at once.
 * Percentages have to be in the list as shares, because the sums use them without dividing.
 */
#include "localserver/battle/Buffs.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <cmath>

namespace BattleServer {

// A None in the buff means that it does not care, while a None in the query is no wildcard.
// Colours and kinds of move need only overlap; the modifier must be equal.
bool Buff::IsFor(const BuffQuery& query) const
{
    if (meaning.effect != query.effect || !IsInForce()) return false;
    if (gem != GemType::None && gem != GemType::Rainbow && !Overlap(gem, query.gem)) return false;
    if (meaning.move != AbilityType::None && !Overlap(meaning.move, query.move)) return false;
    return meaning.modifier == GemModifier::None || meaning.modifier == query.modifier;
}

// ---- Sums

namespace {

// Kept apart because shares multiply the base and plain numbers are added to it or taken from it.
struct Sum {
    double percent = 0, flat = 0;
};
// Takes the strength, not the bare value: 0.1 with an increase of 0.05 counts as 0.2 after three
// triggers.
Sum SumOf(const Buffs& buffs, const BuffQuery& query, BuffType type)
{
    Sum sum;
    for (const Buff& buff : buffs)
        if (buff.meaning.type == type && buff.IsFor(query))
            (buff.meaning.paramType == BuffParamType::Percent ? sum.percent : sum.flat) += buff.Strength();
    return sum;
}
// Rounding to six places first removes the noise of binary fractions: 100 * 1.1 comes out slightly
// above 110 and would otherwise become 111.
int RoundUp(double value) { return std::max(0, Saturate<int>(std::ceil(RoundHalfAway(value, 6)))); }

} // namespace

// A share of 0.25 and a plain 3 give 3.25, so this makes sense for effects that come in one kind,
// or where the caller can tell them apart.
double Buffs::Total(const BuffQuery& query, BuffType type) const
{
    const Sum sum = SumOf(*this, query, type);
    return sum.percent + sum.flat;
}

// The first match in the order of the sources, whatever its colour or move. The pointer leads into
// the vector, so adding or erasing buffs can invalidate it.
Buff* Buffs::Find(BuffEffectType effect)
{
    const auto found = std::find_if(begin(), end(), [&](const Buff& buff) { return buff.meaning.effect == effect && buff.IsInForce(); });
    return found == end() ? nullptr : &*found;
}

// Percentages add up and do not compound. A base of 100 with 20 percent, an advantage of 10 and a
// plain 5 is raised to 135; a defence of 15 and 50 percent leaves 60. The plain defence goes off
// first.
int Buffs::Boost(double base, const BuffQuery& query, const Buffs& others, double advantagePercent) const
{
    const Sum gain = SumOf(*this, query, BuffType::Buff), defence = SumOf(others, query, BuffType::Debuff);
    const double raised = (1 + gain.percent + advantagePercent / 100) * base + gain.flat;
    return RoundUp(std::max(0.0, raised - defence.flat) * std::max(0.0, 1 - defence.percent));
}

// The plain saving goes off before the percentage: 10 less 2, less 25 percent, is 6.
int Buffs::Reduce(double base, const BuffQuery& query) const
{
    const Sum saved = SumOf(*this, query, BuffType::Buff);
    return RoundUp(std::max(0.0, base - saved.flat) * std::max(0.0, 1 - saved.percent));
}

// ---- Sources

namespace {

// Tables put whatever a buff is for into one column.
void SetTarget(Buff& buff, const std::string& name)
{
    // The first kind that knows the name takes it, and an unknown name changes nothing. Repeated
    // calls can fill different fields of one buff.
    if (const auto gem = Parse<GemType>(name)) buff.gem = *gem;
    else if (const auto modifier = Parse<GemModifier>(name)) buff.meaning.modifier = *modifier;
    else if (const auto move = Parse<AbilityType>(name)) buff.meaning.move = *move;
}

void Limit(Buff& buff, const std::string& kind, int count)
{
    // No count means no limit, so the buff holds for good.
    if (count <= 0) return;
    buff.isLimited = true;
    // An unknown kind counts by hits, unlike the default of the field.
    buff.countsBy = Parse(kind, BuffDurationType::Hit);
    buff.left = count;
}

// Boosts and links write percentages as such: "15".
Buff Named(const std::string& id, const std::string& effect, double value, const std::string& target)
{
    // The meaning comes first, since it decides whether 15 stays 15 or becomes 0.15.
    Buff buff{.id = id, .meaning = MeaningOf(effect), .value = value};
    if (buff.meaning.paramType == BuffParamType::Percent) buff.value /= 100;
    SetTarget(buff, target);
    return buff;
}

// Holds references to both the tables and the list, so it must not outlive either.
class Reader {
public:
    Reader(const Tables& tables, Buffs& buffs) : m_tables(tables), m_buffs(buffs) {}

    // A given `value` replaces the table's and is not divided by 100, so for a percentage it must
    // already be a share.
    void AddBoost(const std::string& id, const std::string& group, const double* value = nullptr)
    {
        const Record row = m_tables.Find("Boost_Parvel", id);
        const std::string owner = row.Text("WrestlerGroupID");
        // A boost without an owner is for everyone; one of another group is dropped.
        if (!row || (!owner.empty() && owner != group)) return;
        Buff buff = Named(id, row.Text("BuffType"), row.Number("BoostResultValue1"), row.Text("BoostResultValue2"));
        if (value) buff.value = *value;
        Limit(buff, row.Text("dt"), row.Int("dn"));
        buff.moves = row.Int("nt");
        m_buffs.push_back(buff);
    }

    // Looks make strong: the more of them are in the wardrobe, with the usual one.
    void AddSkins(const Record& fighter, const std::string& group)
    {
        const std::string boosts = m_tables.Find("SSGroup", group).Text("D2");
        // Every row up to the count applies, not just the highest: with two skins owned, the rows
        // for 1, 2 and 3 all add their boost.
        for (const Record& row : m_tables.All("SkinBoosts"))
            if (row.Text("SkinBoostGroupID") == boosts && row.Int("SkinCount") <= int(fighter.List("SkinsOwned").size()) + 1)
                AddBoost(row.Text("BoostID"), group);
    }

    // Only for those whom the link joins.
    void AddLink(const std::string& id, const std::string& group)
    {
        const Record row = m_tables.Find("EraAndStableGroup", id);
        if (!row) return;
        for (const Record& pair : m_tables.All("WrestlerLinks")) {
            if (pair.Text("Link") != id || (pair.Text("SS1") != group && pair.Text("SS2") != group)) continue;
            // Returns at the first pair that fits, so a link counts once even if the group stands
            // in several pairs.
            return m_buffs.push_back(Named(id, row.Text("BuffType"), row.Number("LinkResultValue1"), row.Text("LinkResultValue2")));
        }
    }

    // Of those who train the fighter, by their talent. A computer's are rows for computers.
    void AddTrainers(const Record& fighter, bool isComputer)
    {
        for (const Record trainer : fighter.List("Trainers")) {
            std::string group = m_tables.Find("Wrestler", trainer.Text("ID")).Text("E8");
            // A trainer that the table does not know is looked up by its own id instead.
            if (group.empty()) group = trainer.Text("ID");
            for (const Record& row : m_tables.All("Trainer")) {
                const int talent = trainer.Int("Talent");
                const std::string whose = row.Text("D");
                // Both ends of the range belong to it: a row from 40 to 59 takes talents 40 and
                // 59.
                if (row.Text("A") != group || talent < row.Int("B") || talent > row.Int("C")) continue;
                // Rows marked for the other kind of player are left out; any other mark counts for
                // both.
                if (whose == (isComputer ? "User" : "AI")) continue;
                // Values are taken as they stand, without the division that Named does.
                Buff buff{.id = row.Text("ID"), .meaning = MeaningOf(row.Text("E")), .value = row.Number("G"), .value3 = row.Number("I")};
                SetTarget(buff, row.Text("F"));
                Limit(buff, row.Text("Dt"), row.Int("Dn"));
                buff.moves = row.Int("Nt");
                m_buffs.push_back(buff);
            }
        }
    }

    // "1,Effect_Dizzy,0.25,Skill_Dizzy_1;..."
    void AddBelt(const std::string& text)
    {
        for (const std::string& piece : Split(text, ';')) {
            const List<std::string> fields = Split(piece, ',');
            if (fields.size() < 3) continue;
            // A leading 0 picks the table of plain runes, anything else the other one, whose rows
            // pack their values into one column.
            const bool isPlain = fields[0] == "0";
            const Record row = m_tables.Find(isPlain ? "BuffRuneEffects" : "NonBuffRuneEffects", fields[1]);
            if (!row) continue;
            Buff buff{.id = fields[1], .meaning = MeaningOfRuneScript(row.Text("TriggerScript"))};
            TryParseNumber(fields[2], buff.value);
            List<std::string> values = Split(row.Text("Values"), ',');
            // Four places in any case, so that the fixed indexes below exist for a short row.
            values.resize(4);
            // The empty first place keeps the columns at the same indexes as in the packed form.
            if (isPlain) values = {"", row.Text("MinVal2"), row.Text("MinVal3"), row.Text("MinVal4")};
            // Any of the three may name a target; a number among them is no name and passes
            // without effect.
            for (size_t i = 1; i < values.size(); ++i) SetTarget(buff, std::string(Trim(values[i])));
            TryParseNumber(values[2], buff.value2);
            buff.condition = Parse(row.Text("Condition"), EffectConditionType::None);
            // Needs both an id and a known condition. The buff then stays out of force until it
            // has been triggered, while others hold from the start.
            if (fields.size() > 3 && !fields[3].empty() && buff.condition != EffectConditionType::None) {
                buff.isConditional = true;
                buff.conditionId = fields[3];
                for (const std::string& value : Split(row.Text("CValues"), ',')) buff.conditionValues.emplace_back(Trim(value));
                if (buff.meaning.effect != BuffEffectType::ChanceCreateGemColor) { // which happens once, and counts gems there
                    TryParseNumber(values[2], buff.turns);
                    TryParseNumber(values[3], buff.increase);
                }
            }
            m_buffs.push_back(buff);
        }
    }

private:
    const Tables& m_tables;
    Buffs& m_buffs;
};

} // namespace

Buffs Buffs::Read(const Tables& tables, const Record& battle, const Record& fighter, const std::string& group, int side)
{
    Buffs buffs;
    // Appends straight to `buffs`, in the order of the calls below, which is also the order in
    // which Find looks.
    Reader reader(tables, buffs);
    const bool isUser = side == 0;
    const std::string id = fighter.Text("ID");
    const auto addBoosts = [&](const std::vector<Value>& ids) {
        for (const Value& boost : ids) reader.AddBoost(std::string(Trim(boost.To<std::string>())), group);
    };
    for (const Value& boost : battle.List("legalBoostsIDList")) {
        const Record row = tables.Find("Boost_Parvel", boost.To<std::string>());
        const bool isBought = row.Text("Type") == "OneTime"; // by the player
        // The group must match here, so a boost without an owner is passed over although AddBoost
        // would accept it.
        if (row.Text("WrestlerGroupID") == group && (isUser || !isBought)) reader.AddBoost(boost.To<std::string>(), group);
    }
    // Each side has its own lists in the battle's data, and the user has more of them.
    for (const char* list : isUser ? std::initializer_list<const char*>{"playerFlagBoostIDList", "playerFactionFeudFlagBoosts",
                                         "factionFeudBoostByBossLeaderboard", "bossAttributeBoosts"}
                                   : std::initializer_list<const char*>{"pvpOpponentFlagBoostIDList", "opponentFactionFeudFlagBoosts"})
        addBoosts(battle.List(list));
    // These are kept under the fighter's own id, not its group.
    addBoosts(battle.Inner(isUser ? "currentFightCardBoostsDict" : "currentOpponentFactionFeudBoostsDict").List(id));
    if (isUser)
        for (const std::string& boost : Split(battle.Text("factionFeudTrophyBoost"), ';')) reader.AddBoost(std::string(Trim(boost)), group);
    reader.AddSkins(fighter, group);
    for (const Record& row : tables.All("ScoutBoost"))
        if (const double value = battle.Inner("scoutBoostDict").Number(row.Text("ID")); value != 0)
            reader.AddBoost(row.Text("A0"), group, &value);
    reader.AddLink(battle.Text(isUser ? "p1LinkBoostID" : "p2LinkBoostID"), group);
    // The user is never one, and neither is an opponent in any of these three kinds of battle.
    const bool isComputer = !isUser && !battle.Flag("isPVP") && !battle.Flag("isFactionFeud") && !battle.Flag("isInvasion");
    reader.AddTrainers(fighter, isComputer);
    reader.AddBelt(battle.Inner(isUser ? "currentBeltRuneBuffDict" : "currentOpponentBeltRuneBuffDict").Text(id));
    for (const Record poster : fighter.List("MP")) {
        const double value = poster.Number("value");
        reader.AddBoost(tables.Find("MomentPosterBoost", poster.Text("ID")).Text("A0"), group, &value);
    }
    return buffs;
}

} // namespace BattleServer
