#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class FBSelectWrestler_R53;
class LobbySuperstar;
class MentorSlotPrematchScreen_R49;
class Text;
class Image;

ENUM(SelectWrestlerFrom, FBCreateRoom = 0, FBJoinRoom, FBReplaceWrestler)

// One superstar of the boss lineup.
class FBSelectWrestlerTile_R53 : public Component {
    COMPONENT(FBSelectWrestlerTile_R53, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, bool isSelected, const Ref<FBSelectWrestler_R53>& screen);
    void OnSelect();

private:
    Ref<FBSelectWrestler_R53> controller;
    Ptr<WrestlerItem> wrestlerItem;

    // Parts of the template
    Ref<LobbySuperstar> superstarLook;
    Ref<Text> nameText;
    List<Ref<Image>> m_RarityStars;
    Ref<SceneObject> m_FrameSelected;
    Ref<MentorSlotPrematchScreen_R49> mentorSlotUI;
};

// Who of the boss lineup goes into a room: "fb_select_wrestler". The choice goes to the part of the lobby that asked.
class FBSelectWrestler_R53 : public UIScreen {
    COMPONENT(FBSelectWrestler_R53, UIScreen)
public:
    static void Open(SelectWrestlerFrom from, const Ptr<WrestlerItem>& selected = nullptr);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnSelect(const Ptr<WrestlerItem>& superstar); // the one who is chosen already: nobody

private:
    void HandOver() const;

    Ref<SceneObject> m_SlotPart, tilePrefab;
    Ptr<WrestlerItem> m_before, m_choice;
    SelectWrestlerFrom callFrom = SelectWrestlerFrom::FBCreateRoom;
};
