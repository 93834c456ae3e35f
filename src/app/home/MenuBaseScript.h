#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class UITweenController;
enum class MenuType : int;

// A panel that belongs to an entry of the bottom menu, with its own way in and out. What sits on its object and on the
// children hears "MenuShowFunc" and "MenuHideFunc".
class MenuBaseScript : public Component {
    COMPONENT(MenuBaseScript, Component)
public:
    bool IsActive() const;
    void Show();
    void Hide(Callback<> done = nullptr); // a hidden one calls back at once
    void ForceShow();                     // without the tweens
    void ForceHide();
    void EnableRaycaster(bool enable);
    void BackToAboveLayerMenu() { Tell("MenuBackFunc"); }
    bool IsAnimationActive() const;

    MenuType menuType = MenuType(0);
    Ref<SceneObject> root; // what comes and goes
    Ref<UITweenController> ShowTween, HideTween;
    bool mForceHideBottomMenu = false; // the bar hides while the panel shows

private:
    void OnHidden();
    void Tell(std::string_view operation);

    Callback<> m_hidden;
};
