#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Canvas;
class InputField;
class RectTransform;

// Slides a whole screen up while the on-screen keyboard would cover the field that is being edited.
class InputFieldSlideScreen : public Component {
    COMPONENT(InputFieldSlideScreen, Component)
public:
    Ref<Canvas> canvas;
    List<Ref<InputField>> inputFields;

    bool isSliding() const { return _IsSliding; }
    void OnAfterAnimation() override;

protected:
    virtual Ref<InputField> FindFocusedField() const;
    virtual void OnKeyboardShown();
    virtual void OnKeyboardGone();
    virtual void Lift(float height); // canvas units

private:
    Vector2 slideScreenAnchoredPosition; // before it began to slide
    bool _IsSliding = false;
};

// The same for the chat, whose list shrinks and whose buttons make room.
class InputFieldSlideScreenR53 : public InputFieldSlideScreen {
    COMPONENT(InputFieldSlideScreenR53, InputFieldSlideScreen)
public:
    Ref<RectTransform> scrollviewChat;
    Ref<InputField> inputField;
    Ref<SceneObject> bottomBarStaticArt;
    Ref<RectTransform> buttonJumpback, buttonJump;

    void OnFirstFrame() override;

protected:
    Ref<InputField> FindFocusedField() const override;
    void OnKeyboardShown() override;
    void OnKeyboardGone() override;
    void Lift(float height) override;

private:
    Vector2 scrollviewSizeOrigin, scrollviewAnchoredPos;
    float inputFieldheight = 0, bottomBarStaticArtHeight = 0;
};

// For a chat whose layout makes room by itself: its list gets smaller, and what is not needed to write leaves.
class InputFieldSlideScreenR23 : public InputFieldSlideScreen {
    COMPONENT(InputFieldSlideScreenR23, InputFieldSlideScreen)
public:
    List<Ref<SceneObject>> hidden;
    List<Ref<RectTransform>> buttonJump; // these leave the screen, too; whether they are switched on is up to others

protected:
    void OnKeyboardShown() override;
    void OnKeyboardGone() override;
    void Lift(float height) override;

private:
    float m_lift = 0;
};
