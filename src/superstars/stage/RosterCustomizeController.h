#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

class Image;

// Brings the player's chosen superstar onto the stage, for a panel that changes him.
class RosterCustomizeController : public Singleton<RosterCustomizeController> {
    COMPONENT(RosterCustomizeController, Singleton<RosterCustomizeController>)
public:
    void LoadWrestlerModelAndStats(); // as a picture on weak devices
    void SpawnWrestler2dSprite(const WrestlerItem& superstar);
    void UpdateWrestlerAfterEvo() { LoadWrestlerModelAndStats(); }
    void RequestAllianceHelp(const WrestlerItem& superstar); // for somebody injured

private:
    Routine Spawn(Ptr<WrestlerItem> superstar);

    Ref<Image> Roster_2d_Character_Texture, Roster_2d_Background_Texture;
    bool enable_low_res_sprites = true;
    RoutineHandle m_spawning;
};
