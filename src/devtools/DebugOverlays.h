#pragma once
#include "core/Singleton.h"

class Image;
class Text;

// How many frames a second the game shows.
class DebugFPSCounter : public Component {
    COMPONENT(DebugFPSCounter, Component)
public:
    float frequency = 0.5f; // seconds between two figures
    Ref<Image> FillBar;
    Ref<Text> FPScounter;
    float FramesPerSec = 0;

    void OnEnabled() override;

private:
    Routine Measure();
};

// Takes the battle's display away for pictures, and brings it back.
class DebugHideUIForBattle : public Component {
    COMPONENT(DebugHideUIForBattle, Component)
public:
    List<Ref<SceneObject>> DebugHideObjects;
    void HideBattleHudForCapture();
    void OnFrame() override; // F2 does it, too

private:
    bool isHiding = false;
};

// Shows a long text above everything, until "TURN OFF".
class GUIDataViewer : public Component {
    COMPONENT(GUIDataViewer, Component)
public:
    static void ShowDataText(const std::string& text, int lineCount, float width, float height);
    void TurnOff() { GetObject().SetActive(false); }

    Ref<Text> label;
    Ref<SceneObject> box, content;
};
