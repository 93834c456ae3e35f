#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AllianceUserData;
class FactionMemberTileController;
class FactionMemberTileData;
class FBInviteMember_R53;
class FBRoomDetail_R53;
class Text;

// A faction mate who can be invited.
class FBInviteMemberTile_R53 : public Component {
    COMPONENT(FBInviteMemberTile_R53, Component)
public:
    void Populate(const Ptr<AllianceUserData>& mate, bool isInvited, const Ref<FBInviteMember_R53>& popup);
    void OnSelectTile();

    Ptr<AllianceUserData> userData;
    bool isSelected = false, alreadyInvited = false;

private:
    Ref<FBInviteMember_R53> controller;

    // Parts of the template
    Ref<FactionMemberTileController> member;
    Ref<SceneObject> m_Selected_go, m_AlreadyInvited_go;
};

// Whom of the faction to call into a room of the boss lobby: "ufe_fb_invite_member_r53". It gets ids as "available_players" or
// "not_available_players", the room as "room_data", and tells the "controller".
class FBInviteMember_R53 : public UIScreen {
    COMPONENT(FBInviteMember_R53, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickConfirm();
    void ShowCount();

private:
    List<Ref<FBInviteMemberTile_R53>> tiles;
    Ref<FBRoomDetail_R53> roomDetail;

    // Parts of the template
    Ref<SceneObject> list, tilePrefab, m_NoOneAvailable_go, confirmButton;
    Ref<Text> m_SelectedTile_txt;
};
