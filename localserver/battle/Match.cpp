/*
 * Turns each intent of the player into frames of steps for the game to show, and plays the other
 * side's turns in between. The constructor reads both line-ups, fills the board and replays
 * recorded intents. Answer passes an intent to Play, which leads to a swap, a move, a choice of
 * gems or a tag; GoOn then settles pins and holds and runs turns until the user can act, is asked
 * about revival, or the match is over. Whatever finishes a turn leaves the next side in m_next,
 * which GoOn reads.
 */
#include "localserver/battle/Match.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "localserver/battle/MatchKinds.h"
#include "localserver/battle/Moves.h"
#include "localserver/battle/Opponent.h"

#include <algorithm>

namespace BattleServer {

// ---- Both sides

namespace {

// What the quest says of each opponent, in the order of the line-up.
using Loadout = std::vector<Record>;
std::vector<Loadout> ReadLoadouts(const Tables& tables, const Record& battle)
{
    std::vector<Loadout> loadouts;
    for (const Value& id : battle.List("questLoadoutIDList")) {
        Loadout& rows = loadouts.emplace_back();
        for (const Record& row : tables.AllHere("QuestLoadouts"))
            if (row.Text("LoadoutID") == id.To<std::string>()) rows.push_back(row);
    }
    return loadouts;
}
// The row at the fighter's own place is tried first, so that the same opponent appearing twice can
// have two loadouts. If the ids differ there, the first loadout with that id serves, and without
// one the answer is empty.
Loadout LoadoutOf(const std::vector<Loadout>& loadouts, size_t place, const std::string& id)
{
    const auto isOf = [&](const Loadout& rows) { return !rows.empty() && rows.front().Text("A0") == id; };
    if (place < loadouts.size() && isOf(loadouts[place])) return loadouts[place];
    const auto found = std::find_if(loadouts.begin(), loadouts.end(), isOf);
    return found == loadouts.end() ? Loadout() : *found;
}

std::vector<Fighter> ReadFighters(const Tables& tables, const Record& battle, int side)
{
    const bool isOpponent = side == kOpponent;
    const std::vector<Loadout> loadouts = isOpponent ? ReadLoadouts(tables, battle) : std::vector<Loadout>();
    std::vector<Fighter> fighters;
    for (const Record record : battle.List(isOpponent ? "opponentWrestlersList" : "playerWrestlersList")) {
        // An empty record takes no place, so later fighters move up; LoadoutOf copes with that by
        // comparing ids.
        if (!record) continue;
        fighters.push_back(Fighter::Read(tables, record, LoadoutOf(loadouts, fighters.size(), record.Text("ID"))));
        fighters.back().Take(Buffs::Read(tables, battle, record, fighters.back().group, side));
    }
    // Side::Now indexes the line-up without a check, so it must hold at least one fighter.
    if (fighters.empty()) fighters.push_back(Fighter::Read(tables, {}, {})); // nobody came: a stand-in
    return fighters;
}

struct TeamSize {
    std::string_view type;
    size_t user, opponent; // 0: as many as came
};
// These sizes cut a line-up down but do not fill it up. A type that is missing here leaves both
// sides as they came.
constexpr TeamSize kTeamSizes[] = {{"Single", 1, 1}, {"Hardcore", 1, 1}, {"TagTeam", 2, 2}, {"SixMenTagMatch", 3, 3},
    {"TripleThreat", 1, 2}, {"FatalFourWay", 1, 3}, {"Gauntlet", 1, 0}};

// A seed in the setup comes before the one the game sends, and 1 is used when there is neither.
unsigned SeedOf(const BattleSetup& setup, const Record& battle)
{
    return setup.seed.value_or(unsigned(int64_t(battle.Number("randomSeed", 1))));
}

// Empty fields are dropped, so "3,,4" gives two numbers. A field that does not parse still takes a
// place, which keeps the later ones in position.
std::vector<int> NumbersIn(const std::string& text)
{
    std::vector<int> numbers;
    for (const std::string& field : Split(text, ','))
        if (!field.empty()) TryParseNumber(field, numbers.emplace_back());
    return numbers;
}

} // namespace

Match::Match(const SampleContent& content, const Value& said, BattleSetup setup)
    : battle(said),
      tables(content, battle.Int("difficulty")),
      modifiers(tables),
      quest(tables.FindHere("Quest", battle.Text("currentActiveQuestId"))),
      dice(SeedOf(setup, battle)),
      board(dice.falling),
      isAgainstBoss(battle.Flag("isBossMode")),
      m_setup(std::move(setup))
{
    // The seed really used is written back, so that the text of this match rolls the same dice
    // when it is played again.
    m_setup.seed = SeedOf(m_setup, battle);
    m_setup.quest = battle.Text("currentActiveQuestId");
    for (int side : {kUser, kOpponent}) Of(side).fighters = ReadFighters(tables, battle, side);
    const std::string type = quest.Text("A2");
    for (const TeamSize& size : kTeamSizes) {
        if (size.type != type) continue;
        for (const auto& [side, most] : {std::pair(kUser, size.user), {kOpponent, size.opponent}})
            if (most > 0 && Of(side).fighters.size() > most) Of(side).fighters.resize(most);
    }
    if (isAgainstBoss) Of(kUser).fighters.resize(1);
    for (Fighter& fighter : Of(kUser).fighters) fighter.skill = SkillOfAutoPlay();
    // Without a quest type, a user who brings more than one fighter is taken to play a tag match.
    isTagMatch = type == "TagTeam" || type == "SixMenTagMatch" || (type.empty() && Of(kUser).fighters.size() > 1);
    UpdateFigures();
    for (int side : {kUser, kOpponent}) SuppressMoves(side);

    for (size_t place = 0; place < std::size(Board::kTypes); ++place)
        for (const Record& row : tables.All("Gem"))
            if (row.Text("BlockColor") == NameOf(Board::kTypes[place])) board.weights[place] = row.Int("NormalWeight");
    // The check reads turn whenever it is called, so the answer follows whoever acts then.
    // Capturing this is possible because a match cannot be copied.
    board.isFixed = [this](const Gem& gem) { return Modifiers::IsFixed(modifiers.For(turn, gem)); };
    // The kinds begin before the board is filled, and the setup is applied after all gems have
    // their modifiers, so it works on the finished board.
    kinds = KindsOf(*this, m_setup.kind);
    for (const MatchKind* kind : kinds)
        if (kind->begins) kind->begins(*this);
    board.Fill();
    for (Cell cell : Board::AllCells()) ModifyNew(cell);
    m_setup.Apply(*this);

    // The list is taken out first because Answer appends each intent to m_setup.played. Looping
    // over the member itself would change it under the loop; this way the replay rebuilds it
    // exactly once.
    const std::vector<std::pair<int, std::string>> played = std::exchange(m_setup.played, {});
    if (played.empty()) return;
    GoOn();
    for (const auto& [intent, data] : played) Answer(UserActions(intent), data);
}
Match::~Match() = default;

// The kind of battle decides how well the computer plays for the player.
int Match::SkillOfAutoPlay() const
{
    // The first flag that is set wins. A missing row gives skill 2, and whatever the table says is
    // kept between 1 and 5.
    const char* mode = battle.Flag("isPVP")                ? "Versus"
                       : battle.Flag("isFactionFeud")      ? "FactionFeud"
                       : battle.Flag("isFightCard")        ? "GauntletBlitz"
                       : battle.Flag("isTicketedEventR46") ? "Stipulation"
                                                           : "CareerTheRoad";
    return std::clamp(tables.Find("BattleModeConfig", mode).Int("A0", 2), 1, 5);
}

// What holds as long as these two are in the ring.
void Match::UpdateFigures()
{
    for (int side : {kUser, kOpponent}) m_advantage[size_t(side)] = AdvantageOf(side);
}

// The game picks by chance among several moves of the colour, so that only one may have it.
void Match::SuppressMoves(int side)
{
    // Old suppressions are taken off the costs first, so calling this again does not add the same
    // points twice.
    for (Move& move : InRing(side).moves)
        for (const Move::Suppression& one : std::exchange(move.suppressions, {})) move.cost -= one.points;
    for (const Buff& buff : InRing(1 - side).buffs) {
        if (buff.meaning.effect != BuffEffectType::Suppression) continue;
        int moves = buff.moves;
        for (Move& move : InRing(side).moves) {
            // The count goes down only for a move whose colour fits, because the test stops early
            // otherwise. With buff.moves at 1 and two fitting moves, the first gets the
            // suppression and the second finds 0 and is skipped.
            if ((buff.gem != GemType::None && !Overlap(buff.gem, move.color)) || moves-- <= 0) continue;
            // At least one use is stored, since SpendMeter lifts a suppression when its uses reach
            // exactly 0.
            move.suppressions.push_back({int(buff.value), std::max(1, buff.left)});
            move.cost += int(buff.value);
        }
    }
}

// ---- What the player wants

std::vector<Frame> Match::Answer(UserActions intent, const std::string& data)
{
    frame = Frame(intent);
    m_sideFrames.clear();
    // The intent is recorded before it is played and whatever comes of it, so a replay goes
    // through the same refusals too.
    m_setup.played.emplace_back(int(intent), data);
    if (!IsOver()) Play(intent, data);
    if (IsOver()) frame.data.set_data("Victory");
    m_sideFrames.push_back(std::move(frame));
    return std::move(m_sideFrames);
}

// What cannot be played is answered without any action.
void Match::Play(UserActions intent, const std::string& data)
{
    if (intent == UserActions::Quit) return End(kOpponent);
    if (intent == UserActions::BattleTimeout) { // the healthier side wins
        // Shares of health are compared, not points: 300 of 600 equals 500 of 1000, and a tie goes
        // to the user.
        const auto left = [this](int side) { return double(InRing(side).health) / InRing(side).maximum; };
        return End(left(kUser) >= left(kOpponent) ? kUser : kOpponent);
    }
    if (intent == UserActions::ReconnectNormalBattle || intent == UserActions::ReconnectBossBattle) {
        Restore();
        return AskForGems();
    }
    // While the revival question is open, anything but Resurrect is ignored. Quitting, the timeout
    // and reconnecting are handled above and so still work.
    if (m_awaitsRevival) return intent == UserActions::Resurrect ? Revive() : void();
    switch (intent) {
    case UserActions::SwapGems: return PlaySwap(data);
    case UserActions::UseAbility: return PlayMove(data);
    case UserActions::AbilityUserInputConfirm:
        if (m_choosing) FinishChoice(ReadChoice(data));
        return;
    case UserActions::UseConsumable: return m_choosing ? AskForGems() : PlayConsumable(data);
    case UserActions::SwitchTag:
        if (m_choosing) return AskForGems();
        if (Tag(kUser)) ContinueTurn(kUser);
        return;
    case UserActions::Resurrect: frame.Then(Steps::InvalidResurrectAction); return;
    case UserActions::UseAutoPlay:
        // A move that waits for gems is finished first, without playing a whole turn on top of it.
        if (m_choosing) return FinishChoice(Opponent(*this, kUser, InRing(kUser).skill).ChooseGems(*Moves::ChoiceFor(m_choosing->move)));
        PlayBestTurn(kUser);
        return GoOn();
    default: return;
    }
}

void Match::PlaySwap(const std::string& data)
{
    const std::vector<int> numbers = NumbersIn(data);
    // The first pair is where the gem comes from, the second where it goes: "2,3,2,4" swaps {2,3}
    // with {2,4}. With fewer numbers a default swap goes through the same test.
    const Swap swap = numbers.size() < 4 ? Swap{} : Swap{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
    if (m_choosing || !board.CanSwap(swap)) {
        // The gems go back; those that cannot be moved at all say so.
        if (board.IsHeld(swap.from) || board.IsHeld(swap.to)) frame.Then(Steps::UndoInvalidSwap);
        else frame.Then(Steps::SwapBlocks, data + "|1");
        frame.Then(Steps::UndoSwapBlocks);
        return AskForGems();
    }
    board.Exchange(swap);
    PlayGems(kUser);
    GoOn();
}

void Match::PlayMove(const std::string& data)
{
    const std::vector<int> numbers = NumbersIn(data);
    const int slot = numbers.size() < 2 ? -1 : numbers[1];
    // The slot is checked against the list before it is used as an index, so the order of these
    // conditions matters.
    if (m_choosing || slot < 0 || slot >= int(InRing(kUser).moves.size()) || !CanUse(kUser, InRing(kUser).moves[size_t(slot)])) {
        Frame refusal(UserActions::UpdateBossBattleUI); // it frees the popup that asked
        refusal.Then(Steps::UseAbilityInvalid);
        m_sideFrames.push_back(std::move(refusal));
        return AskForGems();
    }
    frame.Then(Steps::UseAbility);
    Move& move = InRing(kUser).moves[size_t(slot)];
    // The meter is emptied before the gems are chosen. Ask then keeps a copy of the move, which
    // can wait for a later intent without pointing into the fighter's list.
    SpendMeter(kUser, move);
    Ask({.move = move, .slot = slot});
}

// ---- The player points at the gems, where a move wants that

void Match::Ask(Choosing use)
{
    // A move that needs no choice is carried out at once; otherwise it stays in m_choosing until a
    // later intent names the gems.
    if (!Moves::ChoiceFor(use.move)) return FinishMove(kUser, Perform(kUser, use, {}));
    m_choosing = std::move(use);
    AskForGems();
}

// The move has had its charge: it comes to its end before anything else is done.
void Match::AskForGems()
{
    // Refused intents call this freely: without a waiting move it does nothing, with one the
    // question is put again.
    if (!m_choosing) return;
    const Choice choice = *Moves::ChoiceFor(m_choosing->move);
    // With no gem to choose from the player could not answer, so the move goes ahead with none.
    if (Moves::Eligible(*this, kUser, choice).empty()) return FinishChoice({});
    frame.Then(Steps::ShowAbilityUserInput, choice.kind, choice.count, choice.color, choice.modifier, choice.width, choice.height);
}

std::vector<Cell> Match::ReadChoice(const std::string& data) const
{
    const Choice choice = *Moves::ChoiceFor(m_choosing->move);
    const std::vector<Cell> eligible = Moves::Eligible(*this, kUser, choice);
    const std::vector<int> numbers = NumbersIn(data);
    std::vector<Cell> picked;
    // Numbers are read in pairs, and an odd one at the end is left out. Cells that are not
    // eligible or were already picked are skipped, so "1,2,1,2,3" gives one cell at most. Fewer
    // than choice.count may come back.
    for (size_t i = 0; i + 1 < numbers.size() && int(picked.size()) < choice.count; i += 2)
        if (const Cell cell{numbers[i], numbers[i + 1]}; std::find(eligible.begin(), eligible.end(), cell) != eligible.end() &&
                                                         std::find(picked.begin(), picked.end(), cell) == picked.end())
            picked.push_back(cell);
    return picked;
}

void Match::FinishChoice(const std::vector<Cell>& picked)
{
    // The waiting move is cleared before it is performed, so that later intents are no longer
    // treated as part of the choice.
    const Choosing use = *std::exchange(m_choosing, std::nullopt);
    FinishMove(kUser, Perform(kUser, use, picked));
}

// ---- Moves

bool Match::CanUse(int side, const Move& move) const { return move.IsReady() && move.isDefensive == IsHeld(side); }

void Match::SpendMeter(int side, Move& move)
{
    frame.Then(Steps::ClearAbilityMeter, side, move.id);
    move.filled = 0;
    // A suppression of 3 points with 2 uses raises the cost through the first use; the second
    // brings it to 0 and takes the 3 points off again. Spent entries are erased only after their
    // points are returned.
    for (Move::Suppression& one : move.suppressions)
        if (--one.uses == 0) move.cost -= one.points;
    std::erase_if(move.suppressions, [](const Move::Suppression& one) { return one.uses == 0; });
    Trigger(side, EffectConditionType::OnUseColorAbility, move.color);
    Note(side, {.rule = BattleScoreRule::UseSignatureMove, .move = move.color});
}

// Answers whether that was the whole turn.
Match::Outcome Match::Perform(int side, const Choosing& use, const std::vector<Cell>& picked)
{
    // This is noted before the move does anything, because the move may change who is held, and
    // the end of the turn depends on how it was before.
    const bool wasHeld = IsHeld(side);
    const bool hits = HitByMove(side, use.move, use.slot);
    m_movesCharge = use.move.chargesMoves;
    Outcome outcome;
    // The gem part is left out when the blow has ended the match or the other side is pinned.
    if (!IsOver() && !(pin && pin->side != side)) outcome.hasMovedGems = Moves::Perform(*this, side, use.move, picked);
    m_movesCharge = false;
    if (!hits) frame.Then(Steps::ForceEndTurn, side);
    // A consumable does not end the turn by itself. Another move does if its user was held, if it
    // missed, or if it says so.
    outcome.endsTurn = !use.isConsumable && (wasHeld || !hits || use.move.endsTurn);
    // Putting the other side in a hold or pin ends the turn even for a consumable, since the held
    // side has to act next.
    outcome.endsTurn = outcome.endsTurn || (IsHeld(1 - side) && !wasHeld);
    m_next = use.move.givesTurn ? side : 1 - side;
    return outcome;
}

// A move that neither ends the turn nor moves gems needs nothing more here: the turn simply stays
// open.
void Match::FinishMove(int side, Outcome outcome)
{
    if (outcome.endsTurn) return GoOn();
    if (outcome.hasMovedGems) ContinueTurn(side);
}

// The board opens again only when a turn begins.
void Match::ContinueTurn(int side)
{
    ShuffleIfStuck();
    if (side == kUser) ShowFigures();
    SwitchTurn(side);
}

// ---- Turns

// Until it is the user's turn to act, or nobody's any more.
void Match::GoOn()
{
    // Each pass first settles a pin or hold and then begins one turn. Defeat may bring in a
    // partner, ask about revival or end the match, so those branches go back to this condition.
    while (!IsOver() && !m_awaitsRevival) {
        if (pin && pin->IsBroken()) {
            m_next = 1 - pin->side;
            pin->KickOut(*this);
        } else if (pin && pin->IsOver()) {
            if (!SaveByPartner(pin->side)) Defeat(pin->side);
            continue;
        } else if (hold && InRing(hold->side).health == 0) {
            Defeat(hold->side);
            continue;
        } else if (hold && hold->IsOver(*this)) {
            // The side is read before End, which destroys the hold. If the user (0) was held, the
            // opponent (1) acts next.
            m_next = 1 - hold->side;
            hold->End(*this);
        } else if (pin || hold) {
            // While a pin or hold lasts, the held side gets turn after turn.
            m_next = pin ? pin->side : hold->side;
        }
        if (isAgainstBoss) m_next = kUser;
        // A side that cannot act gives up the turn here, and the loop looks again at pins, health
        // and m_next.
        if (!BeginTurn(m_next)) continue;
        if (turn == kUser) return;
        PlayBestTurn(turn);
    }
}

void Match::SwitchTurn(int side)
{
    frame.Then(Steps::SwitchTurn, side);
    shownTurn = side;
    // Triggered buffs with a limit count down on both sides at each call, including the one
    // ContinueTurn makes in the middle of a turn. At 0 they count as not triggered again.
    for (Side& one : sides)
        for (Buff& buff : one.Now().buffs)
            if (buff.isConditional && buff.timesTriggered > 0 && buff.turns > 0 && --buff.left <= 0) buff.timesTriggered = 0;
}

// Answers whether that side can act.
bool Match::BeginTurn(int side)
{
    turn = side;
    // Both are noted before the effects below, which may themselves lead to a pin.
    const bool isLost = pin && pin->isLost, wasFree = !pin && !hold;
    // Effects, gem counters, runes, turnCount and tag waiting stand still while somebody is pinned
    // or held.
    if (wasFree) {
        if (!isAgainstBoss) CountLastingEffects(side);
        if (!pin) CountGems(side);
        if (IsOver() || pin) return false;
        ActByBuffs(side);
        if (side == kUser) ++turnCount;
        for (const MatchKind* kind : kinds)
            if (kind->turnBegins && !IsOver()) kind->turnBegins(*this, side);
        if (IsOver()) return false;
        if (isTagMatch) {
            Of(side).tagWait = std::max(0, Of(side).tagWait - 1);
            frame.Next();
            ShowTagCounters();
        }
    }
    ShuffleIfStuck();
    m_strengthOnTheMat = pin && !isLost ? StrengthOnTheMat(side) : 1;
    if (side == kUser && !isLost) ShowFigures();
    if (m_facing != side) frame.Then(Steps::FlipGemBoard, side);
    m_facing = side;
    SwitchTurn(side);
    // The pin or hold counts after the turn has been announced. If that leaves no health, false
    // sends GoOn back to its checks, where the defeat is settled.
    if (pin) pin->Count(*this);
    if (hold) hold->Count(*this);
    if (isLost || InRing(side).health == 0) return false;
    return !IsStunned(side);
}

// It costs a turn each time.
bool Match::IsStunned(int side)
{
    std::vector<Lasting>& effects = InRing(side).lasting;
    const auto stun = std::find_if(effects.begin(), effects.end(), [](const Lasting& effect) { return effect.kind == Lasting::Stun; });
    // A stun waits while its bearer is held and does not run down. Otherwise 2 turns mean two
    // skipped turns, and the effect is erased with the second.
    if (stun == effects.end() || IsHeld(side)) return false;
    frame.With(Steps::ShowRecurringEffect, side, "SkipNumberOfTurns", stun->turns, 0);
    frame.Then(Steps::Delay, "1.2"); // so that nobody wonders
    if (--stun->turns <= 0) effects.erase(stun);
    frame.Then(Steps::SkipTurn, side);
    Note(1 - side, {.rule = BattleScoreRule::StunTurn});
    m_next = 1 - side;
    return true;
}

// A swap has been made: what matches breaks, and the turn is over.
void Match::PlayGems(int side)
{
    // An empty list makes Break look for matches itself; all that falls out of the swap comes back
    // as one blow.
    const Blow blow = Break({});
    Hit(side, blow);
    m_next = 1 - side;
    // With a pin or hold there is no extra turn, as GoOn decides from that who acts.
    if (IsOver() || pin || hold) return;
    const Buff* extra = InRing(side).buffs.Find(BuffEffectType::ExtraTurn);
    // The dice are rolled only without a row of five, which gives the extra turn anyway. A value
    // of 0.15 means a chance of 15 percent. The exchange keeps the old luck, so that its sign can
    // be hidden once it has gone.
    const bool hadLuck = std::exchange(m_hasLuck, !blow.hasFive && extra && dice.Chance("extra turn", 100 * extra->value));
    if (hadLuck && !m_hasLuck) {
        frame.With(Steps::HideEffectExtraTurnBattleMessage, side);
        frame.With(Steps::ShowActiveEffectExtraTurnR39, side == kUser, 0);
    }
    if (!blow.hasFive && !m_hasLuck) return;
    if (m_hasLuck) {
        frame.With(Steps::ShowEffectExtraTurnBattleMessage, side);
        frame.With(Steps::ShowActiveEffectExtraTurnR39, side == kUser, 1);
    }
    frame.Then(Steps::ShowExtraTurnBanner, side, 1);
    m_next = side;
}

void Match::PlayBestTurn(int side)
{
    Opponent player(*this, side, InRing(side).skill);
    if (player.WantsToTag()) Tag(side);
    // Moves are used one after another until none is wanted or one ends the turn; a swap follows
    // only if the turn is still open.
    while (const std::optional<size_t> slot = player.ChooseMove()) {
        Move& move = InRing(side).moves[*slot];
        SpendMeter(side, move);
        std::vector<Cell> picked;
        const std::optional<Choice> choice = Moves::ChoiceFor(move);
        if (choice) picked = player.ChooseGems(*choice);
        // Too few gems are merely reported; the move is still performed with those picked.
        if (choice && int(picked.size()) < choice->count) frame.With(Steps::SendAnalytics, "AIPickGemTimeout", move.id);
        const Outcome outcome = Perform(side, {.move = move, .slot = int(*slot)}, picked);
        if (outcome.endsTurn || IsOver()) return;
        if (outcome.hasMovedGems) ContinueTurn(side);
    }
    const std::optional<Swap> swap = player.ChooseSwap();
    if (!swap) return void(m_next = 1 - side);
    frame.Then(Steps::SwapBlocks, swap->from, swap->to);
    board.Exchange(*swap);
    PlayGems(side);
}

// ---- The end of a fighter, and of the match

void Match::Defeat(int side)
{
    // Noted before the pin is reset. A fighter who spent the turn trying to get free leaves the
    // next one to the other side; otherwise the partner who comes in acts at once.
    const bool hasJustActed = pin && !pin->isLost; // in vain
    if (Of(side).Next()) {
        InRing(side).isBeaten = true;
        InRing(side).health = 0;
        if (pin) frame.Then(Steps::PinKickout, side, 0);
        frame.Then(Steps::PlaySSTagAnimation, side, side);
        pin.reset();
        hold.reset();
        marker = Rules::kMiddle;
        Of(side).kickouts = 0;
        ChangePlaces(side, *Of(side).Next());
        CheckGenders(side, true);
        m_next = hasJustActed ? 1 - side : side;
        return;
    }
    const bool isAgainstPerson = battle.Flag("isPVP") || battle.Flag("isFactionFeud") || battle.Flag("isInvasion");
    // Revival is offered before the fighter is marked as beaten, as Revive goes on with the same
    // one in the ring. The flag stops GoOn until the player answers.
    if (side == kUser && hasMarker && !m_hasRisen && !isAgainstPerson) {
        frame.Then(Steps::ShowResurrectionPopup);
        m_awaitsRevival = true;
        return;
    }
    InRing(side).isBeaten = true;
    InRing(side).health = 0;
    End(1 - side);
}

// Once in a match, whoever has lost may go on.
void Match::Revive()
{
    m_awaitsRevival = false;
    m_hasRisen = true;
    Fighter& fighter = InRing(kUser);
    // A fighter who was pinned with more health than the share for the risen keeps it.
    fighter.health = std::max(fighter.health, int(Rules::kHealthOfRisen * fighter.maximum));
    if (pin) frame.Then(Steps::PlayPinKickoutAnimation, kUser);
    pin.reset();
    hold.reset();
    marker = Rules::kMiddle;
    frame.Then(Steps::PinKickout, kUser, 0);
    frame.Then(Steps::OnResurrect);
    frame.Then(Steps::SetHP, kUser, fighter.health, fighter.maximum);
    m_next = kUser;
    GoOn();
}

void Match::End(int side)
{
    // The first result stands; later calls change nothing.
    if (IsOver()) return;
    Note(side, {.rule = BattleScoreRule::MatchWon});
    int left = 0, whole = 0;
    for (const Fighter& fighter : Of(kUser).fighters) {
        left += fighter.health;
        whole += fighter.maximum;
    }
    if (side == kUser) {
        ShowLoot();
        // Each need that is met adds one star. With 400 of 1000 left and needs of 0, 30 and 60,
        // 40000 reaches 0 and 30000 but not 60000, so two stars. A missing need counts as met.
        for (const char* need : {"1StarHPReq", "2StarHPReq", "3StarHPReq"}) m_stars += 100.0 * left >= tables.Tunable(need, 0) * whole;
        for (const MatchKind* kind : kinds)
            if (kind->stars) m_stars = kind->stars(*this);
    }
    m_winner = side;
    frame.Then(Steps::OnVictory, side, m_stars, Of(kUser).lootGems, 0, std::to_string(Of(kUser).healed) + (praise ? praise() : ""));
}

// Each full notch of health that is left becomes a loot gem, which breaks at once.
void Match::ShowLoot()
{
    const double percent = tables.Tunable("HealthCountdownPercentage", 0);
    if (percent <= 0 || isAgainstBoss) return;
    const std::vector<Fighter>& fighters = Of(kUser).fighters;
    // At 5 percent there are 20 notches, or 10 each for two fighters. One with 300 of 1000 health
    // then gives 10 * 300 / 1000 = 3 gems.
    const int notches = int(100 / percent) / std::max(1, int(fighters.size()));
    const int most = int(tables.Tunable("HealthCountdownMaxLootGems", 10));
    int counts[2] = {};
    for (size_t i = 0; i < fighters.size(); ++i) counts[i > 0] += notches * fighters[i].health / fighters[i].maximum;
    // The first fighter's gems come before those of the partners: with a limit of 10, counts of 12
    // and 4 become 10 and 0.
    counts[0] = std::min(counts[0], most);
    counts[1] = std::min(counts[1], most - counts[0]);
    std::vector<Cell> cells = board.CellsWhere([](const Gem& gem) {
        return gem.modifier == GemModifier::None && !gem.isFrozen && gem.color != GemType::Loot && gem.color != GemType::Rainbow;
    });
    dice.falling.Shuffle(cells);
    cells.resize(std::min(cells.size(), size_t(counts[0] + counts[1])));
    if (cells.empty()) return;

    // The turn passes to the user and any pin or hold is dropped before gems change, because the
    // check for fixed gems depends on turn.
    turn = kUser;
    pin.reset();
    hold.reset();
    frame.Next();
    for (Cell cell : Board::AllCells())
        if (board.At(cell).modifier != GemModifier::None && board.At(cell).owner != kUser) Modify(cell, GemModifier::None, 0, -1, nullptr);
    frame.Then(Steps::ShowLootBoxAnim,
        std::to_string(counts[0]) + ",0" + (counts[1] > 0 ? "," + std::to_string(counts[1]) : "") + "|" + Board::ToText(cells) + "|");
    // The loot gems need not match: they are listed as one row, each with its place, and Break
    // starts from that list.
    std::vector<Broken> broken;
    for (Cell cell : cells) {
        board.At(cell) = {.color = GemType::Loot};
        broken.push_back({cell, Why::Match, GemType::Loot, int(broken.size())});
    }
    Break(std::move(broken));
}

// ---- What the player has brought along

void Match::PlayConsumable(const std::string& data)
{
    const std::vector<int> numbers = NumbersIn(data);
    const std::vector<Value> chosen = battle.List("selectedConsumableIDs");
    // A missing or negative number becomes one past the end, so the single test below turns away
    // every bad slot.
    const size_t slot = numbers.empty() || numbers[0] < 0 ? chosen.size() : size_t(numbers[0]);
    if (slot >= chosen.size()) return;
    const Record row = tables.Find("Consumables", chosen[slot].To<std::string>());
    if (!row || InRing(kUser).health == 0) return;
    frame.Then(Steps::TriggerUseConsumable, int(slot));
    // The consumable takes the same path as a move and may also wait for gems, but it has no meter
    // to spend.
    Ask({.move = Move::Read(tables, row.Text("AbilityID"), 1, "ConsumableAbility"), .slot = int(slot), .isConsumable = true});
}

} // namespace BattleServer
