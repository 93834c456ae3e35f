// PostMatchSummary: the foes of the next match after a victory, both sides after a defeat.
#include "battle/results/PostMatchSummary.h"

#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

static GameStateData& State() { return PlayerInfoScript::State(); }

static void WriteNext(const Ref<Text>& name, const Ref<Text>& tagline, const WrestlerItem& foe, std::string_view before = "")
{
    Write(name, std::string(before) + ZQXLocalization::Get(foe.Form->Name()));
    Write(tagline, ZQXLocalization::Get(foe.Form->SSGroup()->Title()));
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
            WriteNext(panel.roadVictoryNames[size_t(i)], panel.roadVictoryTaglines[size_t(i)], *foe, i > 0 ? "& " : "");
        if (i == 0) Write(panel.roadVictorySpeechBubble, ZQXLocalization::Get(foe->Form->SSGroup()->dialogueIntro()));
    }
}

void PostMatchSummary::PopulateFightCardSuperstars()
{
    CreateSummaryVictory();
    DeactivateSuperstarPortraits(defeatedSuperStarPortraits);
    const Ptr<QuestData> next = GetNextQuest(State().CurrentActiveQuest);
    const QuestData::Loadouts loadouts = next ? next->SetLoadouts() : QuestData::Loadouts();
    if (!victoryScript || loadouts.empty() || !loadouts[0]) return;
    PostMatchSummaryVictory& panel = *victoryScript;
    const Ptr<WrestlerItem> foe = PVEPrepScreenController::BuildOpponentWrestler(*loadouts[0], 1);
    ActivateAndSetSuperstarPortrait(defeatedSuperStarPortraits, 0, foe);
    WriteNext(panel.blitzVictoryNextUpName, panel.blitzVictoryNextUpTagline, *foe);
    Switch(panel.blitzVictoryNextFightNumber, !next->LevelNo().empty());
    Write(panel.blitzVictoryNextFightNumber, ToUpper(ZQXLocalization::Get("!!MATCH")) + " " + std::string(next->LevelNo()));
    if (const std::string reward = next->FirstWinReward(); !reward.empty())
        Write(panel.blitzVictoryNextReward, New<RewardEntry>(reward)->DisplayName());
}

static List<Ptr<WrestlerItem>> SuperstarsOf(const List<Ptr<PlayerState>>& fighters)
{
    List<Ptr<WrestlerItem>> superstars;
    for (const Ptr<PlayerState>& fighter : fighters)
        if (fighter && fighter->Wrestler) superstars.Add(fighter->Wrestler);
    return superstars;
}

static void Show(const PostMatchSummary::Portraits& portraits, const List<Ptr<WrestlerItem>>& superstars, const std::string& move)
{
    PostMatchSummary::DeactivateSuperstarPortraits(portraits);
    for (int i = 0; i < superstars.Count(); ++i)
        PostMatchSummary::ActivateAndSetSuperstarPortrait(portraits, i, superstars[size_t(i)], move);
}

void PostMatchSummary::PopulateVSSuperstars()
{
    CreateSummaryVictory();
    if (!LKGame_R50::HasInstance()) return;
    Show(superStarPortraits, SuperstarsOf(LKGame_R50::Instance()->OpponentPlayers), "Sorrow");
    Show(defeatedSuperStarPortraits, SuperstarsOf(LKGame_R50::Instance()->UserPlayers), "Win");
    const Ptr<LKBattleReward>& result = ICMultiplayer::lastPVPBattleReward;
    if (!victoryScript || !result) return;
    Write(victoryScript->vsVictorySSOppNoteriety, std::to_string(result->opponentElo));
    Write(victoryScript->vsVictorySSNoteriety, std::to_string(result->elo));
}

void PostMatchSummary::PopulateDefeatSuperstars()
{
    if (!LKGame_R50::HasInstance()) return;
    Show(superStarPortraits, SuperstarsOf(LKGame_R50::Instance()->UserPlayers), "Sorrow");
    Show(defeatedSuperStarPortraits, SuperstarsOf(LKGame_R50::Instance()->OpponentPlayers), "Win");
}

void PostMatchSummary::PopulateDefeatQuote()
{
    CreateSummaryDefeat();
    const Ptr<PlayerState> winner = LKGame_R50::InRing(PlayerType::Opponent);
    const Ptr<SSGroupData> group = winner && winner->Wrestler ? winner->Wrestler->Form->SSGroup() : nullptr;
    if (!defeatScript || !group) return;
    Write(defeatScript->quote, ZQXLocalization::Get(group->dialogueVictory()));
    Write(defeatScript->quoteName, ZQXLocalization::Get(group->Name()));
}

// What the lost match of a fight card would have brought.
void PostMatchSummary::PopulateFightCardDefeat()
{
    CreateSummaryDefeat();
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const std::string text = quest ? quest->FirstWinReward() : "";
    if (!defeatScript || text.empty()) return;
    const auto reward = New<RewardEntry>(text);
    Write(defeatScript->blitzDefeatRewardName, reward->DisplayName());
    Empty(defeatScript->blitzDefeatRewardSpawnPoint);
    if (const Ref<PrizeButtonTileScript> tile = UITemplates::CreateInstance<PrizeButtonTileScript>(
            defeatScript->blitzDefeatRewardSpawnPoint, "frontEnd_prize_button_tile", /*createNewInstance=*/true))
        tile->Populate(reward, {});
}
