/*
 * Works out who belongs to the player's faction and what it has won, from a small record of
 * changes laid over a numbered block of people. Membership is a range test on a person's number,
 * less those listed in "gone"; "came_at" and "left_at" bound the time in which somebody's points
 * count. FindNewcomer picks a person without bringing him in; that takes Admit or LetWait, and
 * Dismiss undoes either. Code that widens the range must keep m_arrived and the record's "arrived"
 * in step.
 */
#include "localserver/people/Club.h"

#include "localserver/Answers.h"
#include "localserver/Call.h"

#include <algorithm>

// No record gives kNone. A record whose id matches no known faction gives kReserve, by which
// IsFounded recognises one of the player's own.
static Faction BaseOf(const Value& kept)
{
    const Faction faction = kept.IsNull() ? Faction(Faction::kNone) : Faction::Find(kept["syndicate_id"].Text());
    return kept.IsNull() || faction.number != Faction::kNone ? faction : Faction(Faction::kReserve);
}

Club::Club(const Value& kept, const std::string& player)
    : m_kept(kept),
      m_player(player),
      m_block(BaseOf(m_kept)),
      m_arrived(m_kept.IsNull() ? 0 : (IsFounded() ? 0 : m_block.Size()) + int(AmountIn(m_kept, "arrived")))
{
}

// An older server kept only the one that he had founded.
ValueList& Club::RecordsLeftBehind(const Value& player)
{
    constexpr const char* kLeft = "faction_left";
    const Value* kept = player.Find(kLeft);
    // A list stays, a single map becomes a list of one, and anything else an empty list. It is
    // written into the player because callers get a reference into his record.
    if (!kept || !kept->IsList()) player.Set(kLeft, kept && kept->IsMap() ? ValueList{*kept} : ValueList());
    return player[kLeft].List();
}

std::vector<Club> Club::LeftBehind(const Value& player)
{
    std::vector<Club> left;
    for (const Value& kept : RecordsLeftBehind(player)) left.push_back(Club(kept, player["id"].Text()));
    return left;
}

std::string Club::Name() const { return IsFounded() ? m_kept["syndicate_display_name"].Text() : m_block.Name(); }

ValueList& Club::ListOf(const char* key) const
{
    if (!m_kept.Contains(key)) m_kept.Set(key, ValueList());
    return m_kept[key].List();
}
Value Club::TimesOf(const char* key) const
{
    if (!m_kept.Contains(key)) m_kept.Set(key, ValueMap());
    return m_kept[key];
}

void Club::NoteAct(const Person& person, int64_t time) const
{
    // The later time wins, so a report that comes late cannot set anybody back.
    if (*this && Has(person.number)) TimesOf("seen").Set(person.Id(), std::max(time, LastActOf(person)));
}
int64_t Club::LastActOf(const Person& person) const
{
    int64_t last = 0;
    for (const char* key : {"seen", "came_at"})
        if (const Value* times = m_kept.Find(key)) last = std::max(last, AmountIn(*times, person.Id()));
    return last;
}

// ---- Who is there

bool Club::Has(int person) const
{
    // With a block from 100 and 20 arrived, 119 can be a member and 120 cannot. Without a faction
    // m_arrived is 0, so the answer is no before the record is searched.
    const int place = person - m_block.First();
    if (place < 0 || place >= m_arrived) return false;
    const Value* gone = m_kept.Find("gone");
    return !gone || !gone->List().Contains(Value(Person(person).Id()));
}

std::vector<Person> Club::Members() const
{
    std::vector<Person> members;
    for (int person = m_block.First(); person < m_block.First() + m_arrived; ++person)
        if (Has(person)) members.emplace_back(person);
    return members;
}

// Those who were passed over have no "left_at" and do not appear here, though they stand in
// "gone".
std::vector<std::pair<Person, int64_t>> Club::Former() const
{
    std::vector<std::pair<Person, int64_t>> former;
    if (const Value* left = *this ? m_kept.Find("left_at") : nullptr)
        for (const auto& [id, time] : left->Map()) former.emplace_back(Person::Find(std::string(id)), time.To<int64_t>());
    return former;
}

std::vector<Person> Club::Knocking() const
{
    std::vector<Person> people;
    if (const Value* ids = m_kept.Find("knocking"))
        for (const Value& id : ids->List()) people.push_back(Person::Find(id.Text()));
    return people;
}

// ---- What its members win

Race Club::PartOf(Race race, int person) const
{
    // Only the copy is narrowed: a founding at 500 turns a race from 300 to 900 into one from 500,
    // and a member's arrival at 600 into one from 600.
    if (IsFounded()) race.begin = std::max(race.begin, AmountIn(m_kept, m_kept.Contains("founded_at") ? "founded_at" : "joined_at"));
    if (const Value* came = *this && person != Person::kNobody ? m_kept.Find("came_at") : nullptr)
        race.begin = std::max(race.begin, AmountIn(*came, Person(person).Id()));
    return race;
}

Ladder Club::RanksIn(const Race& race, int64_t now, int64_t own) const
{
    // The crowd spans the whole range, so those who were passed over must be marked absent.
    const auto points = [&](int person) { return Knows(Person(person)) ? PointsOf(person, PartOf(race, person), now) : Ladder::kAbsent; };
    return Ladder(People(), points, own);
}

Ladder::Place Club::PlaceIn(const Race& race, int64_t now, int64_t own) const
{
    const Race part = PartOf(race);
    if (!*this || part.begin >= race.end) return {Faction::kNone, 0};
    for (const Person& member : Members()) own += PointsOf(member.number, PartOf(race, member.number), now);
    // Counting stops when somebody leaves, so a dismissal takes away no points already won.
    for (const auto& [person, left] : Former()) own += PointsOf(person.number, PartOf(race, person.number), std::min(now, left));
    return {m_block.number, own};
}

// ---- Levels

static constexpr uint64_t kAboutLevel = 404;
std::string Club::UsualEmblemOf(const Faction& faction)
{
    constexpr int kFree = 6; // the others are for sale
    return "!!ALLIANCELOGOS_L" + std::to_string(1 + faction.number % kFree) + "_NAME";
}
std::string Club::EmblemOf(const Faction& faction) const
{
    const Value* chosen = *this && faction.number == m_block.number ? m_kept.Find("syndicate_symbol") : nullptr;
    return chosen ? chosen->Text() : UsualEmblemOf(faction);
}

int64_t Club::Level() const { return m_kept.Contains("syndicate_level") ? AmountIn(m_kept, "syndicate_level") : UsualLevel(); }
int64_t Club::UsualLevelOf(const Faction& faction) { return 1 + int64_t(Fate(uint64_t(faction.number), kAboutLevel) % 6); }
int64_t Club::UsualExperienceOf(const Faction& faction) { return int64_t(Fate(uint64_t(faction.number), kAboutLevel, 1) % 900); }

// ---- Roles

std::string Club::UsualRoleOf(const Faction& faction, int person)
{
    const int place = person - faction.First();
    return place == 0 ? "Leader" : place < 3 ? "Officer" : place < 6 ? "Enforcer" : "Recruit";
}

std::string Club::RoleOf(int person) const
{
    const Value* roles = m_kept.Find("roles");
    const Value* changed = roles ? roles->Find(Person(person).Id()) : nullptr;
    return changed ? changed->Text() : IsFounded() ? "Recruit" : UsualRoleOf(m_block, person);
}

bool Club::IsOfficer() const { return OwnRole() == "Leader" || OwnRole() == "CoLeader" || OwnRole() == "Officer"; }

void Club::SetRole(const std::string& id, const std::string& role)
{
    // The player's role has its own field, which OwnRole and IsOfficer read; under "roles" they
    // would miss it.
    if (id == m_player) return m_kept.Set("role", role);
    if (!m_kept.Contains("roles")) m_kept.Set("roles", ValueMap());
    m_kept["roles"].Set(id, role);
}

// ---- Coming and going

bool Club::IsFull() const { return int(Members().size()) + 1 >= Faction::kPlaces; }

std::optional<Person> Club::FindNewcomer(const std::vector<Club>& others) const
{
    if (IsFull()) return std::nullopt;
    const Value* asked = m_kept.Find("league_req");
    const int64_t league = asked ? asked->To<int64_t>() : 0;
    std::vector<Person> people;
    for (int place = m_arrived; place < Faction::kPlaces; ++place) people.emplace_back(m_block.First() + place);
    for (const Value& id : ListOf("gone")) // who has been away longest stands first
        if (!ListOf("knocking").Contains(id)) people.push_back(Person::Find(id.Text()));
    const size_t here = Members().size();
    // The first round skips whoever is in another of the given factions. The second takes him if
    // that one has more members and he does not lead it: from 6 there to 5 here he may come, from
    // 5 to 5 not.
    for (const bool mayLeave : {false, true})
        for (const Person& person : people) {
            const auto keeps = [&](const Club& other) {
                return other.Has(person.number) && !(mayLeave && other.Members().size() > here && other.RoleOf(person.number) != "Leader");
            };
            if (person.League() >= league && std::ranges::none_of(others, keeps)) return person;
        }
    return std::nullopt;
}

// Those who were passed over have not been there yet.
bool Club::Knows(const Person& person) const
{
    const auto isIn = [&](const char* key) {
        const Value* times = m_kept.Find(key);
        return times && times->Contains(person.Id());
    };
    return Has(person.number) || isIn("came_at") || isIn("left_at");
}

void Club::Admit(const Person& person, int64_t time)
{
    const Value id = person.Id();
    ListOf("gone").Remove(id);
    ListOf("knocking").Remove(id);
    // A returning member loses "left_at" but keeps any "came_at", so PartOf still counts his
    // earlier points. Somebody who has only waited at the door has no "left_at", and his arrival
    // is set to the time of admission.
    if (const Value* left = m_kept.Find("left_at"); left && left->Contains(person.Id())) left->Map().Remove(person.Id());
    else { // whoever comes back keeps what he has won here
        if (!m_kept.Contains("came_at")) m_kept.Set("came_at", ValueMap());
        m_kept["came_at"].Set(person.Id(), time);
    }
    // The range must reach the newcomer's number. From 100 with 2 arrived, admitting 104 puts 102
    // and 103 into "gone" and leaves 5 arrived.
    while (m_block.First() + m_arrived <= person.number) { // who is passed over may come later
        if (const Person next(m_block.First() + m_arrived); next.number != person.number) ListOf("gone").push_back(next.Id());
        AddTo(m_kept, "arrived", 1);
        ++m_arrived;
    }
}

void Club::LetWait(const Person& newcomer, int64_t time)
{
    // This must come before the lists are filled, since Admit takes him out of both. It also
    // widens the range to include him, while "gone" keeps him from being a member yet.
    if (!Knows(newcomer)) Admit(newcomer, time); // what somebody had won until he left still counts
    ListOf("gone").Remove(Value(newcomer.Id()));
    ListOf("gone").push_back(newcomer.Id());
    ListOf("knocking").push_back(newcomer.Id());
    TimesOf("seen").Set(newcomer.Id(), time);
}

void Club::Dismiss(const Person& person)
{
    const Value id = person.Id();
    // Has must be asked before "gone" changes. Whoever is still at the door fails it and gets no
    // leaving time.
    if (Has(person.number)) {
        if (!m_kept.Contains("left_at")) m_kept.Set("left_at", ValueMap());
        m_kept["left_at"].Set(person.Id(), NowSeconds());
    }
    ListOf("knocking").Remove(id);
    if (!ListOf("gone").Contains(id)) ListOf("gone").push_back(id);
}
