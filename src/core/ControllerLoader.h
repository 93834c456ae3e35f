#pragma once
#include "core/Singleton.h"

class Camera;

// Copies the template below the loader and returns the copy's component of that class, or none. Its canvas is shown by the camera.
Component* MakeFromTemplate(SceneObject& loader, const std::string& path, const ClassInfo& type, const Ref<Camera>& camera = nullptr);
void DestroyMade(Component* controller);
bool IsFirstTimeFlowOver(); // also without tutorials

// Stands in a scene and makes its controller from a template when that is first needed. Everybody else reaches the
// controller through its own `Instance`, which is none without the loader.
template <class Self, class C>
class ControllerLoader : public Singleton<Self> {
public:
    Ref<C> Controller()
    {
        if (m_first == FirstUse::AfterFirstTimeFlow && !IsFirstTimeFlowOver()) return nullptr;
        if (!m_controller) m_controller = static_cast<C*>(MakeFromTemplate(this->GetObject(), m_template, ClassOf<C>(), UICameraFromScene));
        return m_controller;
    }
    bool HasController() const { return bool(m_controller); }
    void DestroyController() { DestroyMade(std::exchange(m_controller, nullptr).get()); } // whoever asks next gets a new one
    static Ref<C> Find() { return Singleton<Self>::Instance() ? Singleton<Self>::Instance()->Controller() : nullptr; }

    void OnCreated() override
    {
        Singleton<Self>::OnCreated();
        if (m_first == FirstUse::AtOnce) Controller();
    }

    Ref<Camera> UICameraFromScene; // may be none

protected:
    enum class FirstUse { AtOnce, WhenAsked, AfterFirstTimeFlow }; // before that flow is over there is no controller
    explicit ControllerLoader(const char* path, FirstUse first = FirstUse::WhenAsked) : m_template(path), m_first(first) {}

private:
    const char* m_template;
    FirstUse m_first;
    Ref<C> m_controller;
};

// Declares a loader: its name, the controller's class, the template's path and, if wanted, another first use than WhenAsked.
#define CONTROLLER_LOADER(Loader, Controller_, ...) \
    class Loader : public ControllerLoader<Loader, Controller_> { \
        COMPONENT(Loader, Singleton<Loader>) \
    public: \
        Loader() : ControllerLoader(__VA_ARGS__) {} \
    };
