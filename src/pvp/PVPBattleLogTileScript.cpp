/*
 * Fills one cell of the battle log from an entry and passes a tap on its revenge button to the
 * log's screen. ShowAttack and ShowDefence both lead to Populate, which decides which side of the
 * entry is the player's, writes the texts, switches the groups and has ShowTeam draw both teams.
 * The entry stays in the cell, because OnClickRevenge needs it later.
 */
#include "pvp/PVPBattleLogTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "pvp/LKBattleLog.h"
#include "pvp/PVPBattleLogController.h"
#include "social/ChatEntryInfo.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(PVPBattleLogTileScript)
{
    TEMPLATE("Prefabs/Versus/Battle");
    FIELDS(WinGroup, LoseGroup, RevengeButton, BattleDayTime, opponentUserName, eloDelta, WrestlerTilePrefab)
    FIELD(opponentSpawnPoints).Size(2);
    FIELD(playerSpawnPoints).Size(2);
    OPTIONAL_FIELDS(RevengedNote, coinGroup, vscDelta, playerElo, playerTalent, playerLeagueIcon)
    OPTIONAL_FIELDS(opponentElo, opponentTalent, opponentLeagueIcon)
    BUTTONS(OnClickRevenge)
}

// Zero gets no plus: 5 gives "+5", -3 gives "-3" and 0 gives "0".
static std::string WithSign(int number) { return (number > 0 ? "+" : "") + std::to_string(number); }
static std::string WithBonus(int number, int ofMentors)
{
    // WithBonus(12, 3) gives "+12" followed by a coloured "+3"; a bonus of 0 or less is left out.
    return WithSign(number) + (ofMentors > 0 ? " <color=@mint>" + WithSign(ofMentors) + "</color>" : "");
}

void PVPBattleLogTileScript::Populate(const Ptr<LKBattleLogEntry>& entry, bool isDefence)
{
    Entry = entry;
    const LKBattleLogUserData &player = isDefence ? entry->defender : entry->attacker,
                              &opponent = isDefence ? entry->attacker : entry->defender;
    // The entry's win belongs to the attacker. A defence with win set is therefore lost (true !=
    // true), and an attack with win set is won (true != false).
    const bool hasWon = entry->win != isDefence;
    Write(BattleDayTime, ChatEntryInfo::GetTimeAgo(DateTime::FromUnix(entry->battleTime)));
    Switch(WinGroup, hasWon);
    Switch(LoseGroup, !hasWon);
    // eloDelta is also counted for the attacker, so 15 is shown as "-15" to a defender. The
    // mentors' part comes from the player's own side and keeps its sign.
    Write(eloDelta, WithBonus(isDefence ? -entry->eloDelta : entry->eloDelta, player.mentorElo));
    Switch(coinGroup, player.vscDelta > 0);
    Write(vscDelta, WithBonus(player.vscDelta, player.mentorVsc));
    // Only a lost defence that was not itself a revenge can be repaid. Then either the button or
    // the note shows, depending on revenged; otherwise both are off.
    const bool isDebt = isDefence && entry->win && !entry->isRevengeMatch;
    Switch(RevengeButton, isDebt && !entry->revenged);
    Switch(RevengedNote, isDebt && entry->revenged);

    Write(opponentUserName, Text::Literal(opponent.userName));
    ShowTeam(opponentSpawnPoints, opponent);
    ShowTeam(playerSpawnPoints, player);
    Write(playerElo, Grouped(player.elo));
    Write(playerTalent, Grouped(player.ssTalent));
    Write(opponentElo, Grouped(opponent.elo));
    Write(opponentTalent, Grouped(opponent.ssTalent));
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(player.leagueIcon, playerLeagueIcon);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(opponent.leagueIcon, opponentLeagueIcon);
}

// The cells are used again and again, and so are their tiles.
void PVPBattleLogTileScript::ShowTeam(const List<Ref<SceneObject>>& places, const LKBattleLogUserData& side)
{
    // Goes by places, not by superstars, so a reused cell switches off the places that a smaller
    // team leaves over.
    for (size_t i = 0; i < places.size(); ++i) {
        const LKBattleLogWresterData* who = i < side.wrestler.size() ? &side.wrestler[i] : nullptr;
        // An id without a row in the superstar table hides its place, just as a missing superstar
        // does.
        const bool isKnown = who && WrestlerDataManager::Instance().GetData(std::string_view(who->id));
        Switch(places[i], isKnown);
        if (!isKnown) continue;
        if (places[i]->ChildCount() == 0) {
            RectTransform& tile = Instantiate(WrestlerTilePrefab, places[i])->GetRectTransform();
            // Width alone sets the scale: a place 120 wide with a tile 240 wide gives 0.5 for both
            // axes.
            const float scale = places[i]->GetRectTransform().GetSize().x / tile.GetSize().x;
            tile.SetLocalScale({scale, scale, 1});
        }
        const auto superstar = New<WrestlerItem>(who->id, 0);
        superstar->SetStartedRarity(who->startedRarity);
        const Ref<WrestlerTileScript> tile = places[i]->GetChild(0).GetComponent<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::MatchMakingDisplayOnly;
        tile->Populate(superstar);
        tile->SetLevelGroup(false);
    }
}

void PVPBattleLogTileScript::OnClickRevenge()
{
    if (const Ref<PVPBattleLogController> screen = UIManager::Instance()->TryGetScreen<PVPBattleLogController>())
        screen->AskForRevenge(Entry);
}
