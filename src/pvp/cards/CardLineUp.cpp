#include "pvp/cards/CardLineUp.h"

#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

CardLineUp::CardLineUp(const List<Ptr<FightCardSlotTemplateData>>& slots)
{
    for (const Ptr<FightCardSlotTemplateData>& one : slots)
        if (one && one->Tier >= 1 && one->Tier <= kRows) rows[size_t(one->Tier - 1)].slots = one;
    int start = 0;
    for (Row& row : rows) {
        row.start = start;
        row.count = row.slots ? row.slots->Slots : 0;
        start += row.count;
    }
    superstars.resize(size_t(start));
}

int CardLineUp::RowOf(int place) const
{
    for (int row = 0; row < kRows; ++row)
        if (place >= rows[size_t(row)].start && place < rows[size_t(row)].start + rows[size_t(row)].count) return row;
    return -1;
}

const FightCardSlotRequirement* CardLineUp::RequirementOf(int place) const
{
    const int row = RowOf(place);
    if (row < 0) return nullptr;
    const List<FightCardSlotRequirement>& needs = rows[size_t(row)].slots->SlotReqs;
    const int position = place - rows[size_t(row)].start;
    return position < needs.Count() ? &needs[size_t(position)] : nullptr;
}

bool CardLineUp::Fits(int place, const Ptr<WrestlerItem>& superstar) const
{
    const FightCardSlotRequirement* needs = RequirementOf(place);
    return !superstar || !needs || needs->DoesWrestlerMeetRequirements(*superstar);
}

int CardLineUp::FindGroup(const WrestlerItem& superstar) const
{
    return superstars.FindIndex([&](const Ptr<WrestlerItem>& one) { return one && one->Form->GroupID() == superstar.Form->GroupID(); });
}

void CardLineUp::Set(const Team& team)
{
    for (int place = 0; place < Count(); ++place) {
        const Ptr<WrestlerItem> superstar = place < team.Count() ? team[size_t(place)] : nullptr;
        superstars[size_t(place)] = Fits(place, superstar) ? superstar : nullptr;
    }
}

bool CardLineUp::Put(int place, const Ptr<WrestlerItem>& superstar)
{
    if (place < 0 || place >= Count()) return false;
    const Team before = superstars;
    const int present = superstar ? FindGroup(*superstar) : -1;
    const auto set = [&](int at, const Ptr<WrestlerItem>& who) { superstars[size_t(at)] = Fits(at, who) ? who : nullptr; };
    if (present >= 0 && present != place) set(present, before[size_t(place)]);
    set(place, superstar);
    return superstars != before;
}

void CardLineUp::Replace(const Ptr<WrestlerItem>& superstar)
{
    const int place = superstar && superstar->Form ? FindGroup(*superstar) : -1;
    if (place >= 0) superstars[size_t(place)] = Fits(place, superstar) ? superstar : nullptr;
}

int CardLineUp::GetTalent() const
{
    int talent = 0;
    for (const Ptr<WrestlerItem>& superstar : superstars)
        if (superstar) talent += superstar->Talent();
    return talent;
}

static int CountFilled(const CardLineUp::Team& team, int start, int count)
{
    return int(std::count_if(team.begin() + start, team.begin() + start + count, [](const Ptr<WrestlerItem>& one) { return bool(one); }));
}
int CardLineUp::GetFilledCount() const { return CountFilled(superstars, 0, Count()); }
int CardLineUp::GetFilledCount(const Row& row) const { return CountFilled(superstars, row.start, row.count); }

List<std::string> CardLineUp::GetIds() const
{
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : superstars) ids.Add(superstar ? std::string(superstar->Form->ID) : "");
    return ids;
}
