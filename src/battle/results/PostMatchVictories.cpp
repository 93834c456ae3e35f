// PostMatchSummary after a victory: the rewards, and the foes of the next match or how both sides stand now.
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchSummary.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/DelayedCalls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusLeagueData.h"
#include "social/InAppMessageManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;
using enum PostMatchFlow;

static GameStateData& State() { return PlayerInfoScript::State(); }
static Ptr<QuestData> NextMatchOfCard();

// ---- The sequence

using Block = Ref<UITweenController> PostMatchSummaryVictory::*;
static Commands::Steps::Step Show(PostMatchSummary* summary, Block block)
{
    return Act(Bind(summary, [block](PostMatchSummary& self) {
        if (self.victoryScript) PlayTween((*self.victoryScript).*block);
    }));
}

static void TriggerWinMessages(const Ref<PostMatchController_r16>& panel)
{
    for (const char* placement : {"PVE_POSTMATCH", "PVE_POSTMATCH_WIN"})
        InAppMessageManager::Instance()->TriggerMessage(placement, {Bind(panel.get(), &PostMatchController_r16::OnClickTheRoadBackToMap)});
}

PostMatchSummary::Reveal PostMatchSummary::CreateVictorySummary()
{
    const PostMatchFlow flow = postMatchControllerR16->flowType;
    const bool isInvasion = flow == InvasionPostMatchVictoryFlow_r28, isBoss = flow == PostMatchFactionBossVictoryFlow_R53;
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(Act(Bind(this, &PostMatchSummary::PopulateVictory)));
    AddReShow(reveal, postMatchControllerR16->victoryReShowTween, /*showsMentors=*/!isInvasion);

    const Step rewards = Play(summaryScrollShowTween);
    const Step sides = Together({Play(superstarDefeatSequencePt1Tween), Play(superstarDefeatSequencePt2Tween)});
    auto next = [&](Block block) { return Together({Play(superstarShowOnLeftTween), Show(this, block)}); };
    switch (flow) {
    case PostMatchTheRoadVictoryFLow:
        reveal->Add(Together({rewards, Play(superstarShowOnLeftTween),
            When([] { return TutorialController::IsFTUEComplete(); }, Show(this, &PostMatchSummaryVictory::summaryRoadShowTween))}));
        break;
    case PostMatchFightCardVictoryFlow:
        reveal->Add(Together({rewards, When([] { return bool(NextMatchOfCard()); }, next(&PostMatchSummaryVictory::summaryBlitzShowTween)),
            When([] { return !NextMatchOfCard(); }, sides)}));
        break;
    case PostMatchTicketedEventVictoryFlow:
        reveal->Add(Together({rewards, sides}));
        reveal->Add(Act(Bind(this, [](PostMatchSummary& self) { self.PopulateBattleScoreSummary(true); })));
        break;
    case PostMatchFactionBossVictoryFlow_R53:
        reveal->Add(rewards);
        reveal->Add(Play(fbAccoladeShowTween));
        reveal->Add(Wait(pauseAfterVictorySequencePt1), true);
        break;
    default: AddSides(reveal, flow);
    }
    AddButtons(reveal);
    if (!isBoss) reveal->Add(Act(Bind(this, &PostMatchSummary::TryShowLevelUpPopup), pauseBeforeLevelUpPopup));
    if (!isInvasion && !isBoss && flow != PostMatchVSVictoryFlow) TriggerWinMessages(postMatchControllerR16);
    return reveal;
}

// First the beaten side, then the player's.
void PostMatchSummary::AddSides(const Reveal& reveal, PostMatchFlow flow)
{
    struct Sides {
        Block showOther, hideOther, showOwn;
    };
    using Victory = PostMatchSummaryVictory;
    const bool isFeud = flow == PostMatchFactionFeudVictoryFlow, isInvasion = flow == InvasionPostMatchVictoryFlow_r28;
    const Sides sides =
        isFeud ? Sides{&Victory::summaryFeudOppInfoShowTween, &Victory::summaryFeudOppInfoHideTween, &Victory::summaryFeudAllyInfoShowTween}
               : Sides{&Victory::summaryVSOppInfoShowTween, &Victory::summaryVSOppInfoHideTween, &Victory::summaryVSNextInfoShowTween};
    reveal->Add(Together({Play(isInvasion ? newDefenderBarShowTween : nullptr), Play(summaryScrollShowTween),
        Play(superstarDefeatSequencePt1Tween), Show(this, sides.showOther)}));
    reveal->Add(Wait(pauseAfterVictorySequencePt1), true);
    reveal->Add(Together(
        {Play(isInvasion ? invasionPointShowTween : nullptr), Play(superstarDefeatSequencePt2Tween), Show(this, sides.hideOther)}));
    reveal->Add(Wait(pauseAfterVictorySequencePt2), true);
    if (!isInvasion) reveal->Add(Show(this, sides.showOwn));
}

void PostMatchSummary::PopulateVictory()
{
    const PostMatchFlow flow = postMatchControllerR16->flowType;
    const bool isTicketed = flow == PostMatchTicketedEventVictoryFlow, isBoss = flow == PostMatchFactionBossVictoryFlow_R53;
    Empty(rewardsGrid);
    m_bossRewards = 0;
    if (isTicketed) {
        PopulateBattleRewardCurrencyR46();
        PopulateBattleRewardCurrencyByEnforcer();
    }
    if (isBoss) PopulateOneTimeRewardR46();
    PopulateSingleItem();
    if (isTicketed) PopulateOneTimeRewardR46();
    if (flow != InvasionPostMatchVictoryFlow_r28) {
        PopulateCSSReward();
        PopulateMentorReward(true);
    }
    if (isBoss) {
        ShowBeatenBoss();
        ShowNoRewardText();
        PopulatePostMatchAccolade();
        Invoke(this, "PopulatePostMatchQOLProgress", 3);
        return SetDefaultScrollerPosition();
    }
    PopulateLootBoxes(isTicketed);
    PopulatePlayerXP();
    PopulateFactionXP();
    switch (flow) {
    case PostMatchTheRoadVictoryFLow:
        if (TutorialController::IsFTUEComplete()) PopulateTheRoadSuperstars();
        else PopulateBothSides(); // of the very first match, the winner; the guide leads on
        break;
    case PostMatchFightCardVictoryFlow: PopulateFightCardSuperstars(); break;
    case PostMatchVSVictoryFlow: PopulateVSSuperstars(); break;
    case InvasionPostMatchVictoryFlow_r28: PopulateInvasionSuperstars(); break;
    case PostMatchFactionFeudVictoryFlow: PopulateFactionFeudSuperstars(); break;
    default: PopulateBothSides();
    }
    SetDefaultScrollerPosition();
}

// ---- Who comes next

static void WriteNext(const Ref<Text>& name, const Ref<Text>& tagline, const WrestlerItem& foe, int size = 40, std::string_view before = "")
{
    if (name) name->SetFontSize(size);
    Write(name, std::string(before) + ZQXLocalization::Get(foe.Form->Name()));
    Write(tagline, ZQXLocalization::Get(foe.Form->SSGroup()->Title()));
    const List<Ptr<AbilityData>>& moves = foe.Form->InnateCards();
    if (tagline && !moves.empty() && moves[0]) tagline->SetColor(moves[0]->GetNameColor());
}

void PostMatchSummary::PopulateTheRoadSuperstars()
{
    CreateSummaryVictory();
    DeactivateSuperstarPortraits(defeatedSuperStarPortraits);
    if (!victoryScript) return;
    PostMatchSummaryVictory& panel = *victoryScript;
    for (const List<Ref<Text>>& labels : {panel.roadVictoryNames, panel.roadVictoryTaglines})
        for (const Ref<Text>& label : labels) Write(label, "");

    const Ptr<QuestData> next = GetNextQuest(State().CurrentActiveQuest);
    Switch(panel.upNext, bool(next));
    if (!next) { // the road ends here
        const Ptr<WrestlerData> speaker =
            WrestlerDataManager::Instance().GetData(MiscParams::Instance().PostMatchPVECompletionDialogueWrestlerID);
        if (speaker) ActivateAndSetSuperstarPortrait(defeatedSuperStarPortraits, 0, New<WrestlerItem>(speaker, 0));
        return Write(panel.roadVictorySpeechBubble, ZQXLocalization::Get(MiscParams::Instance().PostMatchPVECompletionDialogueLocID));
    }
    const QuestData::Loadouts loadouts = next->SetLoadouts();
    for (int i = 0; i < loadouts.Count(); ++i) {
        if (!loadouts[size_t(i)]) continue;
        const Ptr<WrestlerItem> foe = PVEPrepScreenController::BuildOpponentWrestler(*loadouts[size_t(i)], 1);
        ActivateAndSetSuperstarPortrait(defeatedSuperStarPortraits, i, foe);
        if (i < panel.roadVictoryNames.Count())
            WriteNext(panel.roadVictoryNames[size_t(i)], panel.roadVictoryTaglines[size_t(i)], *foe, loadouts.Count() < 2 ? 40 : 30,
                i > 0 ? "& " : "");
        if (i == 0) Write(panel.roadVictorySpeechBubble, ZQXLocalization::Get(foe->Form->SSGroup()->dialogueIntro()));
    }
}

static Ptr<FightCard> CardOf(const QuestData& quest)
{
    return quest.Chapter() && FightCardManager::HasInstance() ? FightCardManager::Instance()->GetFightCardOfChapterID(quest.Chapter()->ID)
                                                              : nullptr;
}
// Nothing comes next when the evening has ended meanwhile.
static Ptr<QuestData> NextMatchOfCard()
{
    const Ptr<QuestData> next = GetNextQuest(State().CurrentActiveQuest);
    const Ptr<FightCard> card = next ? CardOf(*next) : nullptr;
    return card && card->HasEnded() ? nullptr : next;
}

// The card has raised its foes to the level of the player's line-up. Without a card they are those of the quest.
static Ptr<WrestlerItem> NextOfFightCard(const QuestData& next)
{
    const Ptr<FightCard> card = CardOf(next);
    const FightCard::Team* team = card ? card->Opponents.Find(next.ID) : nullptr;
    if (team) return team->Find([](const Ptr<WrestlerItem>& one) { return bool(one); });
    const QuestData::Loadouts loadouts = next.SetLoadouts();
    return loadouts.empty() || !loadouts[0] ? nullptr : PVEPrepScreenController::BuildOpponentWrestler(*loadouts[0], 1);
}

void PostMatchSummary::PopulateFightCardSuperstars()
{
    CreateSummaryVictory();
    DeactivateSuperstarPortraits(defeatedSuperStarPortraits);
    const Ptr<QuestData> next = NextMatchOfCard();
    const Ptr<WrestlerItem> foe = next ? NextOfFightCard(*next) : nullptr;
    if (!foe) return PopulateBothSides(); // the card ends here
    if (!victoryScript) return;
    PostMatchSummaryVictory& panel = *victoryScript;
    ActivateAndSetSuperstarPortrait(defeatedSuperStarPortraits, 0, foe);
    WriteNext(panel.blitzVictoryNextUpName, panel.blitzVictoryNextUpTagline, *foe);
    Write(panel.roadVictorySpeechBubble, ZQXLocalization::Get(foe->Form->SSGroup()->dialogueIntro()));
    Switch(panel.blitzVictoryNextFightNumber, !next->LevelNo().empty());
    Write(panel.blitzVictoryNextFightNumber, ZQXLocalization::Get("!!MATCH") + " " + std::string(next->LevelNo()));
    const std::string text = next->FirstWinReward();
    if (text.empty()) return;
    const auto reward = New<RewardEntry>(text);
    Write(panel.blitzVictoryNextReward, reward->DisplayName());
    Empty(panel.nextBlitzPrizeSpawnPoint);
    if (panel.nextBlitzPrizeSpawnPoint)
        UITemplates::CreateInstance<PrizeButtonTileScript>(
            panel.nextBlitzPrizeSpawnPoint, "frontEnd_prize_button_tile", /*createNewInstance=*/true)
            ->Populate(reward, {});
}

// ---- Both sides

void PostMatchSummary::PopulateBothSides()
{
    if (!LKGame_R50::HasInstance()) return;
    auto show = [](const Portraits& portraits, const List<Ptr<PlayerState>>& fighters, const std::string& move) {
        DeactivateSuperstarPortraits(portraits);
        int shown = 0;
        for (const Ptr<PlayerState>& fighter : fighters)
            if (fighter && fighter->Wrestler) ActivateAndSetSuperstarPortrait(portraits, shown++, fighter->Wrestler, move);
    };
    const bool won = postMatchControllerR16->isVictory;
    const LKGame_R50& battle = *LKGame_R50::Instance();
    show(superStarPortraits, won ? battle.OpponentPlayers : battle.UserPlayers, "Sorrow");
    show(defeatedSuperStarPortraits, won ? battle.UserPlayers : battle.OpponentPlayers, "Win");
}

void PostMatchSummary::PopulateVSSuperstars()
{
    CreateSummaryVictory();
    PopulateBothSides();
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<LKBattleReward>& result = ICMultiplayer::lastPVPBattleReward;
    if (!victoryScript || !result || !hub) return;
    PostMatchSummaryVictory& panel = *victoryScript;
    Write(panel.vsVictorySSOppName, hub->SelectedOpponent ? Text::Literal(hub->SelectedOpponent->playerName) : "");
    Write(panel.vsVictorySSOppNoteriety, Grouped(result->opponentElo));
    Write(panel.vsVictorySSNoteriety, Grouped(result->elo));
    Write(panel.feudAllyName, ZQXLocalization::Get("!!PM_SUMMARY_NOTORIETY")); // what that number is
    for (const Ref<Image>& logo : {panel.feudAllyFactionLogo, panel.feudOppFactionLogo}) ShowFactionLogo(logo, notorietyIcon);
    const Ptr<LKTournamentPlayerData>& player = hub->CurrentTournamentPlayerData;
    const Ptr<VersusLeagueData> league = player ? player->versusLeague : nullptr;
    if (!league) return;
    Write(panel.vsVictoryVSC, Grouped(player->earnedVersusCoins) + "/" + Grouped(league->VSCLimitPerPeriod));
    const bool isBelow = player->earnedVersusCoins < league->VSCLimitPerPeriod;
    Write(panel.dailyLimitLabel, ZQXLocalization::Get(isBelow ? "!!R36_PVP_DAILY_LIMIT_LABEL" : "!!R36_PVP_VS_CURR_MAX_CAP"));
}

void PostMatchSummary::PopulateInvasionSuperstars()
{
    CreateSummaryVictory();
    PopulateBothSides();
    PopulateTotalInvasionScore();
    const Ptr<LKOpponentData>& opponent = State().PVPOpponent;
    if (!victoryScript || !opponent) return;
    Write(victoryScript->vsVictorySSOppName, Text::Literal(opponent->playerName));
    Write(victoryScript->vsVictorySSOppNoteriety, Grouped(opponent->elo));
}

void PostMatchSummary::PopulateFactionFeudSuperstars()
{
    CreateSummaryVictory();
    PopulateBothSides();
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (!victoryScript) return;
    PostMatchSummaryVictory& panel = *victoryScript;
    if (!feud || !AllianceManager::IsInFaction()) { // thrown out meanwhile: there are no scores to show
        panel.summaryFeudOppInfoShowTween = panel.summaryFeudAllyInfoShowTween = nullptr;
        return;
    }
    const Ptr<FactionFeudMatchup>& other = feud->curOpponentMatchup ? feud->curOpponentMatchup : feud->prevOpponentMatchup;
    Write(panel.feudAllyName, Text::Literal(AllianceManager::Instance()->PlayerAlliance->Name));
    Write(panel.feudOppName, other ? Text::Literal(other->factionName) : "");
    Write(panel.feudOppWarScore, other ? Grouped(GetBrawlScore(other)) : "");
    const Ptr<FactionFeudMatchup>& own = feud->curOpponentMatchup ? feud->curAllianceMatchup : feud->prevAllianceMatchup; // of that brawl
    if (own) Write(panel.feudAllyWarScore, Grouped(GetBrawlScore(own)));
    else if (feud->curPendingMatchup) Write(panel.feudAllyWarScore, Grouped(feud->curPendingMatchup->factionWarScore));
    ShowFactionLogo(panel.feudAllyFactionLogo, AllianceLogoDataManager::GetSelfSprite());
    if (other && !other->factionLogo.empty())
        ShowFactionLogo(panel.feudOppFactionLogo, AllianceLogoDataManager::GetSprite(other->factionLogo));
}
