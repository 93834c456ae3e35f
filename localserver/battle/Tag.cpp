// Match: partners who change places.
#include "localserver/battle/Match.h"

#include <algorithm>

namespace BattleServer {

std::optional<size_t> Side::Next(int others) const
{
    std::optional<size_t> found;
    for (size_t step = 1; step < fighters.size(); ++step) {
        const size_t next = (active + step) % fighters.size();
        if (fighters[next].isBeaten) continue;
        found = next;
        if (others-- <= 0) break;
    }
    return found;
}

void Match::ShowTagCounters() { frame.With(Steps::UpdateTagCounter, Of(kUser).tagWait, Of(kOpponent).tagWait); }

// The one who comes in brings its own moves, figures and buffs.
void Match::ChangePlaces(int side, size_t fighter)
{
    Of(side).active = fighter;
    UpdateFigures();
    SuppressMoves(side);
    ShowStats(side);
}

int Match::TagCooldown(int side) const
{
    return InRing(side).buffs.Reduce(tables.Tunable("TagCooldown", 5), {.effect = BuffEffectType::TagCounterReduce});
}

// Costs no turn, but then nobody changes for a while.
bool Match::Tag(int side, int partner)
{
    const std::optional<size_t> next = Of(side).Next(partner);
    if (!isTagMatch || !next || Of(side).tagWait > 0 || IsHeld(side)) return false;
    if (next == Of(side).Next()) frame.Then(Steps::PlaySSTagAnimation, side);
    else frame.Then(Steps::PlaySSTagAnimation, side, -1, *next);
    ChangePlaces(side, *next);
    Of(side).tagWait = TagCooldown(side);
    CheckGenders(side, true);
    frame.Next();
    ShowTagCounters();
    return true;
}

// In a mixed match only those of one gender meet. Whoever has been tagged in brings the other side's along.
void Match::CheckGenders(int side, bool isOwnWish)
{
    const int other = 1 - side;
    if (!isTagMatch || InRing(side).isFemale == InRing(other).isFemale) return;
    const std::vector<Fighter>& fighters = Of(other).fighters;
    const auto match = std::find_if(fighters.begin(), fighters.end(),
        [&](const Fighter& fighter) { return !fighter.isBeaten && fighter.isFemale == InRing(side).isFemale; });
    if (match == fighters.end()) return; // nobody to take the place
    const bool byUser = side == kUser;
    const auto place = size_t(match - fighters.begin());
    frame.Then(Steps::CheckMiscGenderTagAnimation, isOwnWish ? side : other, isOwnWish ? "SwitchTag" : "ForceTag", isOwnWish && byUser,
        isOwnWish && !byUser, !isOwnWish && byUser, !isOwnWish && !byUser, place);
    ChangePlaces(other, place);
}

// On the third count a partner may pull the pinned one away, and takes the place.
bool Match::SaveByPartner(int side)
{
    const std::optional<size_t> next = Of(side).Next();
    if (!isTagMatch || !next || Of(side).tagWait > 0 || (pin && pin->isLost)) return false;
    if (pin) frame.Then(Steps::PinKickout, side, 0);
    frame.Then(Steps::PlayPinSaveAnimation, side, bool(hold), bool(pin));
    if (hold)
        for (Cell cell : Board::AllCells()) // the game takes the marks away by itself
            if (board.At(cell).modifier == GemModifier::Submission) board.At(cell).modifier = hold->leaves;
    pin.reset();
    hold.reset();
    marker = Rules::kMiddle;
    ChangePlaces(side, *next);
    Of(side).tagWait = TagCooldown(side);
    ShowTagCounters();
    m_next = 1 - side;
    return true;
}

} // namespace BattleServer
