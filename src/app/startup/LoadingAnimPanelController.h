#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Scene;
class Text;
class UITweenController;
enum class LoadMode;

// The first cover of the game, with its name and the legal texts. Long changes between menus raise it again.
class LoadingAnimPanelController : public Component {
    COMPONENT(LoadingAnimPanelController, Component)
public:
    static Ref<LoadingAnimPanelController> Instance();
    static bool HasInstance() { return bool(Instance()); }

    void ShowAnimPanel();
    void DestroyAnimPanel(); // fades it out, unless the start-up or a new player's first battle still needs it
    void DestroyFirstBattleFTUEAnim();
    bool Showing() const { return m_showing; }

    void OnEnabled() override;
    void OnFirstFrame() override;

    Ref<UITweenController> ShowTween, HideTween;
    Ref<Text> legalCopyText, tosText;
    std::string tosTextKey = "!!R43_TERM_OF_SERVICE_SPLASH";
    Ref<SceneObject> tosLinks;
    bool isFirstShow = false;           // the start-up's own showing
    bool firstFTUEBattleLoaded = false; // something other than the first battle was loaded, so it may go

private:
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);
    void OnShown();
    void OnHidden();
    Routine ShowTerms();

    bool m_showing = false, m_isHiding = false;
    RoutineHandle m_terms;
    static inline bool s_isTosShown = false; // once per run
};
