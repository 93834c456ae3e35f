// Asks the leader of a room whether a member has to go: "ufe_fb_kick_player_r53", with the "room_data" and the member's "slot_data".
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/LobbySuperstar.h"
#include "ui/stack/UIScreen.h"

class FBKickPlayerPopup_R53 : public UIScreen {
    COMPONENT(FBKickPlayerPopup_R53, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickCancel() { CloseScreen(); }
    void OnClickOk();

private:
    FBLobbyManager_R53::Room roomData;
    FBLobbyManager_R53::Slot slotData;

    // Parts of the template
    Ref<Text> title, description;
    Ref<LobbySuperstar> superstar;
};

DESCRIBE(FBKickPlayerPopup_R53)
{
    TEMPLATE("Prefabs/ufe_fb_kick_player_r53");
    FIELDS(title, description, superstar)
    BUTTONS(OnClickCancel, OnClickOk)
}

Routine FBKickPlayerPopup_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    roomData = info->Get<FBLobbyManager_R53::Room>("room_data");
    slotData = info->Get<FBLobbyManager_R53::Slot>("slot_data");
    closeScreenCallback = nullptr;
    const std::string name = Text::Literal(slotData->playerName);
    title->SetText(ZQXLocalization::Fill("!!R53_KICK_CONFIRM_TITLE", name));
    description->SetText(ZQXLocalization::Fill("!!R53_KICK_CONFIRM_DESC", name));
    superstar->Populate(*slotData);
    return UIScreen::PushRoutine(std::move(info));
}

void FBKickPlayerPopup_R53::OnClickOk()
{
    closeScreenCallback = [room = roomData, member = slotData] { FBLobbyManager_R53::Instance()->KickPlayer(room, member); };
    CloseScreen();
}
