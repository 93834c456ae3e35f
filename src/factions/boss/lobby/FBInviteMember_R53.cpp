#include "factions/boss/lobby/FBInviteMember_R53.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomDetail_R53.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionMemberTileController.h"
#include "factions/members/FactionRosterController.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBInviteMemberTile_R53) { FIELDS(member, m_Selected_go, m_AlreadyInvited_go) }
DESCRIBE(FBInviteMember_R53)
{
    TEMPLATE("Prefabs/ufe_fb_invite_member_r53");
    FIELDS(list, tilePrefab, m_NoOneAvailable_go, confirmButton, m_SelectedTile_txt)
    BUTTONS(OnClickConfirm)
}

void FBInviteMemberTile_R53::Populate(const Ptr<AllianceUserData>& mate, bool isInvited, const Ref<FBInviteMember_R53>& popup)
{
    controller = popup;
    userData = mate;
    alreadyInvited = isInvited;
    const auto row = New<FactionMemberTileData>();
    row->UserData = mate;
    row->alliance = AllianceManager::Instance()->PlayerAlliance;
    row->onClick = Bind(this, [](FBInviteMemberTile_R53& self, const Ptr<FactionMemberTileData>&) { self.OnSelectTile(); });
    member->Populate(row);
    Switch(m_Selected_go, false);
    Switch(m_AlreadyInvited_go, isInvited);
}

void FBInviteMemberTile_R53::OnSelectTile()
{
    if (alreadyInvited) return;
    isSelected = !isSelected;
    Switch(m_Selected_go, isSelected);
    controller->ShowCount();
}

// ---- The popup

// The server names either who can come, or who can't; of those it has asked before, the invitation still shows.
static AllianceManager::Members MatesToInvite(const ScreenInfo& info, const FBRoomData_R53& room)
{
    const AllianceManager& factions = *AllianceManager::Instance();
    AllianceManager::Members mates;
    if (info.KeyExists("available_players")) {
        for (const std::string& id : info.Get<List<std::string>>("available_players")) mates.Add(factions.GetAllianceUserData(id));
    } else {
        mates = factions.GetAvailablePlayersToInviteInFactionBoss(info.TryGet<List<std::string>>("not_available_players"), room);
    }
    mates.RemoveIf([&](const Ptr<AllianceUserData>& mate) {
        return !mate || room.IsUserJoined(mate->Id) || mate->Id == FBLobbyManager_R53::userID() ||
               !factions.PlayerAlliance->MemberIds.Contains(mate->Id);
    });
    return mates;
}

Routine FBInviteMember_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<FBRoomData_R53> room = info->Get<Ptr<FBRoomData_R53>>("room_data");
    roomDetail = info->Get<Ref<FBRoomDetail_R53>>("controller");
    Empty(list);
    tiles.clear();
    for (const Ptr<AllianceUserData>& mate : MatesToInvite(*info, *room)) {
        if (tiles.Any([&](const Ref<FBInviteMemberTile_R53>& tile) { return tile->userData->Id == mate->Id; })) continue;
        tiles.Add(Instantiate(tilePrefab, list)->GetComponent<FBInviteMemberTile_R53>());
        tiles.back()->Populate(mate, room->IsInvited(mate->Id), this);
    }
    Switch(m_NoOneAvailable_go, tiles.empty());
    Switch(confirmButton, !tiles.empty());
    ShowCount();
    return UIScreen::PushRoutine(std::move(info));
}

static int CountChosen(const List<Ref<FBInviteMemberTile_R53>>& tiles)
{
    int count = 0;
    for (const Ref<FBInviteMemberTile_R53>& tile : tiles) count += tile->isSelected;
    return count;
}
void FBInviteMember_R53::ShowCount()
{
    const int count = CountChosen(tiles);
    Write(m_SelectedTile_txt, ZQXLocalization::Fill("!!R53_FB_INVITE_SELECTED_MEMBERS", count));
    if (const Ref<Button> invite = confirmButton->GetComponent<Button>()) invite->SetInteractable(count > 0);
}

void FBInviteMember_R53::OnClickConfirm()
{
    if (IsClosing()) return;
    List<std::string> ids;
    for (const Ref<FBInviteMemberTile_R53>& tile : tiles)
        if (tile->isSelected) ids.Add(tile->userData->Id);
    if (roomDetail) roomDetail->OnConfirmInvitePlayers(ids);
    CloseScreen();
}
