#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

#include <array>

class FightCardSlotRequirement;
class FightCardSlotTemplateData;

// The places of a line-up for a fight card or a feud, in three rows: one for each tier of slots. A row's first places ask for somebody
// special, the others take anybody. A superstar stands in one place only.
class CardLineUp {
public:
    static constexpr int kRows = 3;
    using Team = List<Ptr<WrestlerItem>>; // an entry for each place; free ones are empty

    struct Row {
        Ptr<FightCardSlotTemplateData> slots; // none for a tier that is not asked for
        int start = 0, count = 0;             // its places in the line-up
    };

    CardLineUp() = default;
    explicit CardLineUp(const List<Ptr<FightCardSlotTemplateData>>& slots);

    int Count() const { return superstars.Count(); }
    int RowOf(int place) const;                                     // -1 beyond the last
    const FightCardSlotRequirement* RequirementOf(int place) const; // none: anybody may stand there
    bool Fits(int place, const Ptr<WrestlerItem>& superstar) const; // nobody fits everywhere
    int FindGroup(const WrestlerItem& superstar) const;             // where somebody of the same name stands; -1: nowhere
    void Set(const Team& team);                                     // who doesn't fit stays out
    bool Put(int place, const Ptr<WrestlerItem>& superstar);        // moves who stands elsewhere; whether anything has changed
    void Replace(const Ptr<WrestlerItem>& superstar);               // a newer copy of somebody who stands here

    int GetTalent() const;
    int GetFilledCount() const;
    int GetFilledCount(const Row& row) const;
    List<std::string> GetIds() const; // "" for free places

    std::array<Row, kRows> rows;
    Team superstars;
};
