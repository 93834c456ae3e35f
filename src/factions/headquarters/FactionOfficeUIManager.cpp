#include "factions/headquarters/FactionOfficeUIManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/home/UIFactionToolTipController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

using Room = FactionOfficeUIManager;

DESCRIBE(FactionOfficeUIManager)
{
    FIELDS(OfficeButton, ToolTipButton)
    OPTIONAL_FIELDS(Parent, LockPanel, showRoomTween, hideRoomTween, txtLock)
}

void Room::Init()
{
    OfficeButton->clicked += Bind(this, &Room::DoShowRoom);
    ToolTipButton->clicked += Bind(this, &Room::ShowToolTip);
}

void Room::DoShowRoom()
{
    if (currentRoom && currentRoom != Ref<Room>(this)) {
        PlayTween(currentRoom->hideRoomTween);
        Switch(currentRoom->Parent, false);
        Switch(currentRoom->OfficeButton, true);
    }
    currentRoom = this;
    Switch(Parent, true);
    PlayTween(showRoomTween);
    Switch(OfficeButton, false);
    MoveToThisRoom();
}
void Room::DoHideRoom()
{
    currentRoom = nullptr;
    PlayTween(hideRoomTween);
    Switch(Parent, false);
    Switch(OfficeButton, true);
}

void Room::ShowToolTip()
{
    UIFactionToolTipController::Instance()->Show(&ToolTipButton->GetObject(),
        {.tailDirection = UIFactionToolTipController::TailDirection::AutoUpDown, .fixedWidth = 500},
        ReplaceAll(ZQXLocalization::Get(toolTipString), "\\n", "\n"));
    PlayErrorSound();
}

void Room::SetLockRoom(bool isLock, const std::string& message)
{
    Switch(LockPanel, isLock);
    Switch(txtLock, isLock);
    Write(txtLock, message);
}

void Room::LockUntil(FeatureGating feature)
{
    SetLockRoom(!PlayerInfoScript::League().IsFeatureUnlocked(feature), PlayerLeagueManager::WhenOpens(feature));
}
