#include "superstars/stage/RosterCustomizeController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Image.h"
#include "net/Multiplayer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterCustomizeController) { FIELDS(Roster_2d_Character_Texture, Roster_2d_Background_Texture, enable_low_res_sprites) }

void RosterCustomizeController::LoadWrestlerModelAndStats()
{
    m_spawning.Stop();
    const Ptr<WrestlerItem> chosen = PlayerInfoScript::Resources().GetCurrentWrestler();
    if (!chosen) return;
    if (ZQXLODManager::IsLowEndDevice() && enable_low_res_sprites) SpawnWrestler2dSprite(*chosen);
    else m_spawning = StartRoutine(Spawn(chosen));
}

void RosterCustomizeController::SpawnWrestler2dSprite(const WrestlerItem& superstar)
{
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) Switch(stage->environmentSpawn, false);
    Switch(Roster_2d_Background_Texture, true);
    Switch(Roster_2d_Character_Texture, true);
    Roster_2d_Character_Texture->SetSprite(nullptr);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar.PortraitTextureBig(), Roster_2d_Character_Texture);
}

Routine RosterCustomizeController::Spawn(Ptr<WrestlerItem> superstar)
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (!stage) co_return;
    co_await Until([stage] { return !stage || stage->IsModelLoadingDone; });
    if (!stage) co_return;
    PlayerInfoScript::State().PlayerWrestlers[0] = superstar;
    co_await StartRoutine(stage->SpawnWrestlerModel(superstar, 0));
}

void RosterCustomizeController::RequestAllianceHelp(const WrestlerItem& superstar) { Multiplayer::SendHealRequest(superstar); }
