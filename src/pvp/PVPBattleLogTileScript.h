#pragma once
#include "superstars/Forward.h"
#include "ui/lists/ScrollerController.h"

class Image;
class LKBattleLogEntry;
class ZQXText;
struct LKBattleLogUserData;

// A battle of the log, from the player's side. A defence that he has lost can be repaid once.
class PVPBattleLogTileScript : public ScrollerTileCellView {
    COMPONENT(PVPBattleLogTileScript, ScrollerTileCellView)
public:
    void ShowAttack(const Ptr<LKBattleLogEntry>& entry) { Populate(entry, false); }
    void ShowDefence(const Ptr<LKBattleLogEntry>& entry) { Populate(entry, true); }
    void OnClickRevenge();

    Ptr<LKBattleLogEntry> Entry;

    // Parts of the template
    Ref<SceneObject> WinGroup, LoseGroup, RevengeButton, RevengedNote, coinGroup, WrestlerTilePrefab;
    Ref<ZQXText> BattleDayTime, opponentUserName, eloDelta, vscDelta;
    Ref<ZQXText> playerElo, playerTalent, opponentElo, opponentTalent;
    Ref<Image> playerLeagueIcon, opponentLeagueIcon;
    List<Ref<SceneObject>> opponentSpawnPoints, playerSpawnPoints; // one for each superstar

private:
    void Populate(const Ptr<LKBattleLogEntry>& entry, bool isDefence);
    void ShowTeam(const List<Ref<SceneObject>>& places, const LKBattleLogUserData& side);
};
