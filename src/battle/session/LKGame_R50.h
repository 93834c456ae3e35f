#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class PlayerState;
enum class PlayerType : int;
enum class SpecialMatchType : int;
enum class GemType : int;

// The client's state of a running battle: combatants, turns, flags. There only while a battle runs.
class LKGame_R50 : public Singleton<LKGame_R50> {
    COMPONENT(LKGame_R50, Singleton<LKGame_R50>)
public:
    struct TeamInfo {
        int lootGemCount = 0;          // collected
        int destroyedLootGemCount = 0; // on the board
    };

    void OnCreated() override;
    static Ptr<PlayerState> InRing(PlayerType side); // none without a battle
    static int GetOpponentWrestlerCount();
    static SpecialMatchType GetSpecialMatchType();
    bool CanAcceptUserInput(bool ignoreAbility, bool checkGems, bool ignoreDisableUserInput);
    void UnloadWrestlers();

    List<Ptr<PlayerState>> Players; // in play: the user's side, then the opponent's
    List<Ptr<PlayerState>> AllPlayers;
    Ptr<PlayerState> currentPlayer;
    List<TeamInfo> Teams; // the user's first
    GemType hardcoreWeaponGemType = GemType(0);
    bool isSurvivalMatch = false;
    bool hasAlterGemWeightMode = false;
    bool hasGenModSpawnMode = false;
    bool isMatchOver = false;
    bool isAutoPlay = false;
    bool TooltipInited = false;               // set by the tooltip loader once its layer exists
    static inline bool tutorialPause = false; // holds back the callbacks of the fight
};
