#include "battle/preparation/LineUp.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "items/flags/FlagManager.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

namespace LineUp {

static Team Filled(const Team& slots)
{
    Team team;
    for (const Ptr<WrestlerItem>& wrestler : slots)
        if (wrestler) team.Add(wrestler);
    return team;
}

bool IsOfMap()
{
    const GameStateData& state = PlayerInfoScript::State();
    return !state.IsPVP && !state.IsFactionFeud && !state.IsFactionBoss && !state.IsInvasion;
}

Team Opponents() { return Filled(PlayerInfoScript::State().OpponentWrestlers); }
Team Player() { return Filled(PlayerInfoScript::State().PlayerWrestlers); }

int PlayerSlots()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsPVP) return 2;
    switch (state.CurrentActiveQuest ? state.CurrentActiveQuest->MatchType() : SpecialMatchType::Single) {
    case SpecialMatchType::TagTeam: return 2;
    case SpecialMatchType::SixMenTagMatch: return 3;
    default: return 1; // alone against several, too
    }
}

GenderType GenderOf(int slot)
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud) {
        const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
        return feuds && feuds->curFactionFeud ? feuds->curFactionFeud->GetFactionFeudGenderType() : GenderType::Universal;
    }
    if (!state.CurrentActiveQuest || state.IsFightCard) return GenderType::Universal; // the card's places have said who may come
    const QuestData::Loadouts foes = state.CurrentActiveQuest->SetLoadouts();
    return slot < foes.Count() && foes[size_t(slot)] ? foes[size_t(slot)]->WrestlerGender() : GenderType::Universal;
}

std::string RequirementOf(int slot)
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud || !state.CurrentActiveQuest) return {};
    const List<std::string> requirements = state.CurrentActiveQuest->QuestRequirements();
    return slot < requirements.Count() ? requirements[size_t(slot)] : "";
}

std::string WhoMayStand(std::string_view requirement, GenderType gender)
{
    const std::string kind = PVEPrepScreenController::GetRequirementText(requirement);
    if (gender == GenderType::Universal) return kind;
    const std::string name =
        ZQXLocalization::Get(gender == GenderType::Female ? "!!ROSTER_FEMALE_SUPERSTARS_OWNED" : "!!ROSTER_MALE_SUPERSTARS_OWNED");
    return kind.empty() ? name : Format("{0} ({1})", kind, name);
}

static Ptr<FightCard> CardOfBattle()
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<ChapterData> chapter = state.CurrentActiveQuest ? state.CurrentActiveQuest->Chapter() : nullptr;
    return state.IsFightCard && chapter && FightCardManager::HasInstance()
               ? FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID)
               : nullptr;
}

// The feud keeps copies of how they were when the teams were set.
static Team FeudTeam()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const Ptr<FactionFeudMember> member =
        feuds && feuds->curAllianceMatchup ? feuds->curAllianceMatchup->GetMemberByID(PlayerInfoScript::Player().ID) : nullptr;
    Team team;
    for (const Ptr<WrestlerItem>& wrestler : member ? member->wrestlers : Team())
        if (const Ptr<WrestlerItem> owned =
                wrestler && wrestler->Form ? PlayerInfoScript::Resources().GetWrestlerBySSGroupID(wrestler->Form->GroupID()) : nullptr)
            team.Add(owned);
    return team;
}

std::optional<Team> Chosen()
{
    if (PlayerInfoScript::State().IsFactionFeud) return FeudTeam();
    const Ptr<FightCard> card = CardOfBattle();
    return card ? std::optional(Filled(card->Wrestlers)) : std::nullopt;
}

bool IsHeldByFeud(const WrestlerItem& wrestler)
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return wrestler.InFactionFeud && feuds && feuds->ShouldLockWrestlers();
}

// Tied up elsewhere, or not the player's to use at present.
static bool IsAway(const Ptr<WrestlerItem>& wrestler)
{
    if (const std::optional<Team> chosen = Chosen()) return !chosen->Contains(wrestler);
    return wrestler->InFightCard || IsHeldByFeud(*wrestler) || wrestler->ShouldLockSSInFBLineUp() ||
           (wrestler->Form->isJQVS() && !wrestler->Form->CanBeAccessedByPlayer());
}

bool MayStandIn(int slot, const Ptr<WrestlerItem>& wrestler, const Team& others)
{
    if (!wrestler || !wrestler->Form || IsAway(wrestler)) return false;
    if (!wrestler->CanHeFightThisMatch(RequirementOf(slot), GenderOf(slot), /*exact=*/false)) return false;
    return !others.Any([&](const Ptr<WrestlerItem>& other) { return other && other->Form->GroupID() == wrestler->Form->GroupID(); });
}

// ---- Who stands there at first

// In an event that is played in turns, foes keep the wounds of the last round.
static void WoundOpponents(const QuestData& quest)
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<ChapterProgress_R46> chapter =
        PVEUtils_R46::GetChapterProgressById(quest.Chapter()->ID, PlayerInfoScript::Player().GameDifficulty);
    const Ptr<QuestProgress_R46> progress = PVEUtils_R46::GetQuestProgressById(chapter, quest.ID);
    if (!progress) return;
    const QuestData::Loadouts foes = quest.SetLoadouts();
    const size_t count = std::min({foes.size(), state.OpponentWrestlers.size(), progress->hpPercentage.size()});
    for (size_t i = 0; i < count; ++i)
        if (foes[i]) state.OpponentWrestlers[i] = New<WrestlerItem>(*foes[i], progress->hpPercentage[i]);
    if (count > 0 && foes[0]) state.OpponentWrestler = New<WrestlerItem>(*foes[0], progress->hpPercentage[0]);
}

Ptr<FactionFeudMember> FeudOpponent()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return feuds && feuds->curOpponentMatchup ? feuds->curOpponentMatchup->GetClaimingMember(PlayerInfoScript::Player().ID) : nullptr;
}

Ptr<FlagManager> OpponentFlags()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud) return FeudOpponent() ? FeudOpponent()->flagManager : nullptr;
    return state.CurrentActiveQuest ? New<FlagManager>(state.CurrentActiveQuest->Flags()) : nullptr;
}

// Whom the player has picked before stays; otherwise the first of the claimed member's who can still fight.
static void SetFeudOpponent()
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<FactionFeudMember> member = FeudOpponent();
    const Team team = member ? Filled(member->wrestlers) : Team();
    if (team.empty()) return void(state.OpponentWrestlers = Team(state.OpponentWrestlers.size()));
    if (!team.Contains(state.OpponentWrestler)) {
        const Ptr<WrestlerItem> fit = team.Find([](const Ptr<WrestlerItem>& wrestler) { return wrestler->CurrentHP > 0; });
        state.OpponentWrestler = fit ? fit : team[0];
    }
    state.OpponentWrestlers = Team(state.OpponentWrestlers.size());
    state.OpponentWrestlers[0] = state.OpponentWrestler;
}

// By their groups, since a superstar who rises is another object.
struct LentLineUp {
    List<std::string> groups;
    std::string chosen;
};
static std::optional<LentLineUp> s_lent;
static const OnReload s_reset([] { s_lent.reset(); });

void Lend(const Team& player, const Team& foes)
{
    GameStateData& state = PlayerInfoScript::State();
    if (!s_lent) {
        s_lent = LentLineUp{.chosen = PlayerInfoScript::Player().SelectedWrestlerID()};
        for (const Ptr<WrestlerItem>& one : state.PlayerWrestlers)
            s_lent->groups.Add(std::string(one && one->Form ? one->Form->GroupID() : ""));
    }
    const auto take = [](Team& side, Team team) {
        team.resize(side.size()); // whoever stood in the other places must not fight along
        side = std::move(team);
    };
    take(state.PlayerWrestlers, player);
    take(state.OpponentWrestlers, foes);
    state.OpponentWrestler = state.OpponentWrestlers[0];
}

void TakeBack()
{
    const std::optional<LentLineUp> lent = std::exchange(s_lent, std::nullopt);
    if (!lent || lent->chosen != PlayerInfoScript::Player().SelectedWrestlerID()) return; // he has chosen somebody since
    Team& team = PlayerInfoScript::State().PlayerWrestlers;
    for (size_t place = 0; place < team.size() && place < lent->groups.size(); ++place)
        team[place] = lent->groups[place].empty() ? nullptr : PlayerInfoScript::Resources().GetWrestlerBySSGroupID(lent->groups[place]);
}

void SetOpponents()
{
    GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud) return SetFeudOpponent();
    if (!state.CurrentActiveQuest) return;
    if (state.IsFightCard) { // the card keeps its foes, with the wounds of earlier matches
        const Ptr<FightCard> card = CardOfBattle();
        const Ptr<GameStateData> match = card ? card->BuildGameStateData(*state.CurrentActiveQuest) : nullptr;
        if (!match) return;
        state.OpponentWrestler = match->OpponentWrestler;
        state.OpponentWrestlers = match->OpponentWrestlers;
        return;
    }
    PlayerInfoScript::Instance()->UpdateOpponentWrestler();
    const QuestData& quest = *state.CurrentActiveQuest;
    if (quest.Chapter() && quest.Chapter()->IsTicketedEventR46()) WoundOpponents(quest);
    const size_t count = size_t(SpecialMatchTypeMethods::GetOpponentCount(quest.MatchType()));
    for (size_t i = count; i < state.OpponentWrestlers.size(); ++i) state.OpponentWrestlers[i] = nullptr;
}

// Rested enough to be sent in without a question.
static bool IsFresh(const Ptr<WrestlerItem>& wrestler) { return wrestler->GetCurrentHP() * 2 > wrestler->HP(); }

template <class Fits>
static Ptr<WrestlerItem> Strongest(const Team& team, Fits fits)
{
    Ptr<WrestlerItem> best;
    int talent = 0;
    for (const Ptr<WrestlerItem>& wrestler : team) {
        if (!fits(wrestler)) continue;
        const int his = wrestler->Talent();
        if (!best || his > talent) best = wrestler, talent = his;
    }
    return best;
}

// Whoever has only stood in for a tired one goes when that one has rested, unless he is a match for the opponent.
void RelieveStandIns()
{
    LKResourceData& owned = PlayerInfoScript::Resources();
    GameStateData& state = PlayerInfoScript::State();
    for (int slot = 0; slot < PlayerSlots(); ++slot) {
        const Ptr<WrestlerItem> before = state.PlayerWrestlers[size_t(slot)], foe = state.OpponentWrestlers[size_t(slot)];
        if (!before || !before->Form || !foe || before->Talent() >= foe->Talent()) continue;
        Team others = state.PlayerWrestlers;
        others[size_t(slot)] = nullptr;
        const Ptr<WrestlerItem> rested = Strongest(owned.Wrestlers, [&](const Ptr<WrestlerItem>& wrestler) {
            return MayStandIn(slot, wrestler, others) && !wrestler->IsInjured() && IsFresh(wrestler);
        });
        if (rested && rested->Talent() > before->Talent()) owned.SetCurrentWrestler(rested, slot, /*skipJQVSVerification=*/true);
    }
}

void FillPlayerSlots()
{
    LKResourceData& owned = PlayerInfoScript::Resources();
    GameStateData& state = PlayerInfoScript::State();
    Team former = std::exchange(state.PlayerWrestlers, Team(state.PlayerWrestlers.size()));

    for (int slot = 0; slot < PlayerSlots(); ++slot) {
        auto fits = [&](const Ptr<WrestlerItem>& wrestler) { return MayStandIn(slot, wrestler, state.PlayerWrestlers); };
        auto isFit = [&](const Ptr<WrestlerItem>& wrestler) { return fits(wrestler) && !wrestler->IsInjured(); };
        auto isRested = [&](const Ptr<WrestlerItem>& wrestler) { return isFit(wrestler) && IsFresh(wrestler); };
        const Ptr<WrestlerItem>& before = former[size_t(slot)];
        const bool staysOn = owned.Wrestlers.Contains(before) && isFit(before);
        Ptr<WrestlerItem> chosen = staysOn && IsFresh(before) ? before : Strongest(owned.Wrestlers, isRested);
        // One who stands no chance is not sent while a health pack could bring back a stronger one.
        const Ptr<WrestlerItem>& foe = state.OpponentWrestlers[size_t(slot)];
        if (chosen && chosen != before && foe && chosen->Talent() < foe->Talent() && owned.HealthPack() > 0 && !Chosen())
            if (const Ptr<WrestlerItem> strongest = Strongest(owned.Wrestlers, fits); strongest->Talent() > chosen->Talent())
                chosen = strongest;
        if (!chosen) chosen = staysOn ? before : Strongest(owned.Wrestlers, isFit);
        if (!chosen) chosen = Strongest(owned.Wrestlers, fits); // better an injured one, who can be healed, than nobody
        if (chosen) owned.SetCurrentWrestler(chosen, slot, /*skipJQVSVerification=*/true);
    }
}

}
