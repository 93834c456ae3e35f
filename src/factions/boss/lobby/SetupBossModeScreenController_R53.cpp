#include "factions/boss/lobby/SetupBossModeScreenController_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BattleIntroController_R53.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/FBLineupBossInfoController_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(SetupBossModeSlot_R53) { FIELDS(SSImage, SSName, YouText, StatusText) }

DESCRIBE(SetupBossModeScreenController_R53)
{
    TEMPLATE("Prefabs/setup_boss_battle_popup_r53");
    FIELDS(m_SlotHolder, m_SlotPrefab, bossInfoScript, boostSlotHolder, boostTilePrefab, scoutBoostText)
}

static constexpr int kPlaces = 4;

static Ptr<FBRoomData_R53> Room()
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    return lobby ? lobby->GetStartedRoomData() : nullptr;
}

// ---- A place

void SetupBossModeSlot_R53::PopulateSetupScreenSlots(const Ptr<FBRoomSlotData_R53>& slot)
{
    data = slot;
    if (YouText) Switch(YouText->GetObject().GetParent(), slot && slot->ID == PlayerInfoScript::Player().ID);
    if (slot) {
        UpdateWrestler(*slot);
        return UpdateStatus(false);
    }
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance())
        if (const Ptr<Sprite> mystery = sprites->GetMysteryWrestlerPortraitBigSprite(GenderType::Male)) SSImage->SetSprite(mystery);
    Write(SSName, "");
    Write(StatusText, "");
}

void SetupBossModeSlot_R53::UpdateWrestler(const FBRoomSlotData_R53& slot)
{
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(slot.ssID);
    if (!superstar) return;
    const Ptr<SkinVisualData> skin = !slot.equippedSkinVisualID.empty()
                                         ? SkinVisualDataManager::Instance().GetData(slot.equippedSkinVisualID)
                                     : superstar->SSGroup() ? superstar->SSGroup()->GetSkinVisualData("")
                                                            : nullptr;
    if (skin) ZQXResourceManager::LoadOnDemandLooseTextureToImage(skin->PortraitTextureBig(), SSImage);
    Write(SSName, ZQXLocalization::Get(superstar->Name()));
}

void SetupBossModeSlot_R53::UpdateStatus(bool isConnected)
{
    Write(StatusText, ZQXLocalization::Get(isConnected ? "!!R53_CONNECTED" : "!!R53_CONNECTING"));
}

// ---- The screen

Routine SetupBossModeScreenController_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    BattleConnectionManager_R50::Instance()->setupBossScreen = this;
    const Ptr<FBRoomData_R53> room = Room();
    bossInfoScript->Populate(room ? room->bossItem : nullptr);
    InitSlotsPart();
    InitBoostPart();
    co_await UIScreen::PushRoutine(info);
    if (!IntroTween) PostTween();
}

void SetupBossModeScreenController_R53::PostTween()
{
    UIScreen::PostTween();
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->isShowingSetupScreen = false;
}

void SetupBossModeScreenController_R53::InitBoostPart()
{
    Empty(boostSlotHolder);
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    const List<ScoutBoostInfo> boosts = scouts ? scouts->GetScoutBoostInfo() : List<ScoutBoostInfo>();
    for (const ScoutBoostInfo& boost : boosts)
        Instantiate(boostTilePrefab, boostSlotHolder)->GetComponent<FBRoomSlideScoutingBoostTile_R53>()->InitTileForSetupScreen(boost);
    Switch(scoutBoostText, !boosts.empty());
}

// The leader first, then whoever has joined.
void SetupBossModeScreenController_R53::InitSlotsPart()
{
    const Ptr<FBRoomData_R53> room = Room();
    if (!room || !slotLists.empty()) return;
    List<Ptr<FBRoomSlotData_R53>> members;
    for (const auto& [id, slot] : room->slotsData)
        if (slot) members.Insert(slot->isLeader ? 0 : members.Count(), slot);
    while (members.Count() < kPlaces) members.Add(nullptr);
    for (const Ptr<FBRoomSlotData_R53>& member : members) {
        const Ref<SetupBossModeSlot_R53> place = Instantiate(m_SlotPrefab, m_SlotHolder)->GetComponent<SetupBossModeSlot_R53>();
        place->PopulateSetupScreenSlots(member);
        slotLists.Add(place);
    }
}

void SetupBossModeScreenController_R53::UpdateSetupFBPlayerStatus(const std::string& data)
{
    if (!Room()) return;
    const std::string players = "-" + data; // ids may hold the sign, too
    for (const Ref<SetupBossModeSlot_R53>& place : slotLists)
        if (place->data && players.find("-" + place->data->ID + ",") != players.npos) place->UpdateStatus(true);
}

void SetupBossModeScreenController_R53::PrepareToClose() { StartRoutine(CloseSoon()); }

Routine SetupBossModeScreenController_R53::CloseSoon()
{
    co_await Seconds(0.5);
    if (const Ref<BattleIntroController_R53>& intro = BattleIntroController_R53::Instance()) intro->Show();
    CloseScreen();
}
