#include "engine/scene/Life.h"

#include "engine/core/Log.h"
#include "engine/core/RoutineRun.h"
#include "engine/scene/HookList.h"
#include "engine/scene/ObjectName.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>
#include <deque>

namespace {
constexpr double kMemoryStays = 120; // seconds of real time, for replies that come late

struct Delayed {
    Ref<Object> object;
    double gameTime;
};
struct Buried {
    Object* object;
    double realTime;
};

HookList s_frames(1), s_afterAnimation(2), s_physics(4);
std::vector<Component*> s_beginning; // their first frame is due
std::vector<Ref<Object>> s_marked;
std::vector<Delayed> s_delayed;
std::deque<Buried> s_buried;

}

void ReportHook(const Component& component, const char* hook) { ReportException(std::string(component.GetClass().Name()) + "::" + hook); }

void HookList::TakeNew()
{
    if (m_new.empty()) return;
    auto isEarlier = [](const Component* a, const Component* b) {
        return a->m_class->order != b->m_class->order ? a->m_class->order < b->m_class->order : Life::IsEarlier(a, b);
    };
    std::sort(m_new.begin(), m_new.end(), isEarlier);
    auto middle = m_items.insert(m_items.end(), m_new.begin(), m_new.end());
    if (middle != m_items.begin() && isEarlier(*middle, *std::prev(middle)))
        std::inplace_merge(m_items.begin(), middle, m_items.end(), isEarlier);
    m_new.clear();
}

// ---- Switching on and off

// The components whose hooks one switch has to run. Hooks switch other objects, so batches nest; to spare allocations they
// share one list, of which the innermost batch owns the end.
namespace {
class Batch {
public:
    Batch() : m_start(s_all.size()) {}
    ~Batch() { s_all.resize(m_start); }
    void AddComponentsOf(const SceneObject& object)
    {
        for (Component* component : object.ComponentsInPlace()) s_all.push_back(component);
    }
    template <class F>
    void ForEach(F&& call)
    {
        size_t end = s_all.size();
        for (size_t i = m_start; i < end; ++i) call(*s_all[i]);
    }

private:
    static std::vector<Component*> s_all;
    size_t m_start;
};
std::vector<Component*> Batch::s_all;
}

void Life::SwitchOn(const std::vector<SceneObject*>& tops)
{
    Batch batch;
    auto collect = [&batch](auto& self, SceneObject& object) -> void {
        object.m_activeHere = true;
        batch.AddComponentsOf(object);
        for (SceneObject* child : object.m_children)
            if (child->m_active) self(self, *child);
    };
    for (SceneObject* top : tops) collect(collect, *top);
    batch.ForEach(Wake);
}

void Life::SwitchOff(SceneObject& top)
{
    Batch batch;
    auto collect = [&batch](auto& self, SceneObject& object) -> void {
        object.m_activeHere = false;
        batch.AddComponentsOf(object);
        for (SceneObject* child : object.m_children)
            if (child->m_activeHere) self(self, *child);
    };
    collect(collect, top);
    batch.ForEach([](Component& component) {
        if (component.m_object->m_activeHere) return; // a hook has switched it on again
        if (component.m_running) Disable(component);
        RoutineRun::OnHostOff(component);
    });
}

void Life::Wake(Component& component)
{
    auto isActive = [&component] { return component.m_object->m_activeHere && !component.m_destroyed; };
    uint32_t hooks = component.m_class->hooks;
    if (!isActive()) return;
    if (!component.m_created) {
        component.m_created = true;
        if (hooks & HookCreated) RunHook(component, "OnCreated", [&] { component.OnCreated(); });
    }
    if (!component.m_enabled || component.m_running || !isActive()) return;
    component.m_running = true;
    if (component.m_begun) JoinFrames(component);
    else if (hooks & (HookFirstFrame | HookFrame | HookAfterAnimation | HookPhysics)) s_beginning.push_back(&component);
    if (hooks & HookEnabled) RunHook(component, "OnEnabled", [&] { component.OnEnabled(); });
}

void Life::Disable(Component& component)
{
    component.m_running = false;
    if (component.m_class->hooks & HookDisabled) RunHook(component, "OnDisabled", [&] { component.OnDisabled(); });
}

void Life::JoinFrames(Component& component)
{
    uint32_t hooks = component.m_class->hooks;
    if (hooks & HookFrame) s_frames.Add(component);
    if (hooks & HookAfterAnimation) s_afterAnimation.Add(component);
    if (hooks & HookPhysics) s_physics.Add(component);
}

void Life::RunFirstFrames()
{
    if (s_beginning.empty()) return;
    std::vector<Component*> due = std::exchange(s_beginning, {});
    std::stable_sort(due.begin(), due.end(), [](Component* a, Component* b) { return a->m_class->order < b->m_class->order; });
    for (Component* component : due) {
        if (!component->m_running || component->m_begun) continue; // switched off meanwhile: it is listed again when it comes back
        component->m_begun = true;
        if (component->m_class->hooks & HookFirstFrame) RunHook(*component, "OnFirstFrame", [&] { component->OnFirstFrame(); });
        if (component->m_running) JoinFrames(*component);
    }
}

// ---- Hooks for layouts and graphics, and of the program

void Life::Tell(const SceneObject& object, uint32_t hook)
{
    for (size_t i = 0; i < object.m_components.size(); ++i) {
        Component& component = *object.m_components[i];
        if (!component.m_running || !(component.m_class->hooks & hook)) continue;
        RunHook(component, "hook for layouts", [&] {
            if (hook == HookChildrenChanged) component.OnChildrenChanged();
            else if (hook == HookSizeChanged) component.OnSizeChanged();
            else component.OnParentChanged();
        });
    }
}

void Life::TellBelow(const SceneObject& top, uint32_t hook)
{
    Tell(top, hook);
    for (size_t i = 0; i < top.m_children.size(); ++i) TellBelow(*top.m_children[i], hook);
}

// On every running component that has the hook, oldest first.
template <class F>
static void TellAll(uint32_t hook, const char* name, F&& call)
{
    std::vector<Component*> listeners;
    for (auto& type : ComponentClass::All())
        if (type->hooks & hook) listeners.insert(listeners.end(), type->live.begin(), type->live.end());
    std::sort(listeners.begin(), listeners.end(), Life::IsEarlier);
    for (Component* component : listeners)
        if (component->IsComponentRunning()) RunHook(*component, name, [&] { call(*component); });
}

// ---- The end

void Life::MarkForEnd(Object& object)
{
    if (auto* component = dynamic_cast<Component*>(&object)) {
        if (component->m_marked || component->m_destroyed) return;
        if (component->m_object->m_transform == component)
            return LogError("an object cannot lose its place: " + component->m_object->GetPath());
        component->m_marked = true;
        component->m_object->MarkChanged();
        s_marked.emplace_back(component);
    } else {
        auto& sceneObject = dynamic_cast<SceneObject&>(object);
        if (sceneObject.m_marked || sceneObject.m_destroyed) return;
        sceneObject.MarkChanged();
        sceneObject.LeaveSiblings();
        sceneObject.m_marked = true;
        sceneObject.TellParentOfChange();
        s_marked.emplace_back(&sceneObject);
    }
}

void Life::End(Object& object)
{
    if (auto* component = dynamic_cast<Component*>(&object)) {
        if (component->m_destroyed) return;
        if (component->m_object->m_transform == component)
            return LogError("an object cannot lose its place: " + component->m_object->GetPath());
        EndComponent(*component);
    } else {
        auto& sceneObject = dynamic_cast<SceneObject&>(object);
        if (!sceneObject.m_destroyed) EndTree(sceneObject);
    }
}

void Life::EndComponent(Component& component)
{
    component.m_marked = true;
    SceneObject& object = *component.m_object;
    if (component.m_running) Disable(component);
    RunDestroyed(component);
    if (component.m_destroyed) return; // one of its hooks has finished the job
    std::erase(object.m_components, &component);
    Drop(component);
    object.MarkChanged();
}

void Life::RunDestroyed(Component& component)
{
    if (!component.m_created || component.m_ended) return;
    component.m_ended = true;
    if (component.m_class->hooks & HookDestroyed) RunHook(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

static void AddTree(SceneObject& top, std::vector<SceneObject*>& objects)
{
    objects.push_back(&top);
    for (SceneObject* child : top.ChildrenInPlace()) AddTree(*child, objects);
}

static std::vector<SceneObject*> ObjectsOfTree(SceneObject& top)
{
    std::vector<SceneObject*> objects;
    AddTree(top, objects);
    return objects;
}

void Life::EndTree(SceneObject& top)
{
    bool wasMarked = top.m_marked;
    if (!wasMarked) {
        top.MarkChanged();
        top.LeaveSiblings();
        top.m_marked = true;
    }
    SwitchOff(top); // nothing below can become active any more, for its top is marked

    Batch batch;
    for (SceneObject* object : ObjectsOfTree(top)) batch.AddComponentsOf(*object);
    batch.ForEach(RunDestroyed);
    if (top.m_destroyed) return; // one of the hooks has finished the job

    // Listed anew: the hooks may have added to the tree, or saved something from it by giving it another parent.
    const std::vector<SceneObject*> tree = ObjectsOfTree(top);
    for (SceneObject* object : tree) {
        object->m_destroyed = true;
        object->GetLink()->alive = false;
        for (Component* component : object->m_components) {
            component->m_destroyed = true;
            component->GetLink()->alive = false;
        }
    }
    for (SceneObject* object : tree) {
        if (!object->m_template) object->Unlist();
        for (Component* component : object->m_components) Drop(*component);
        Bury(*object);
    }
    if (!wasMarked) top.TellParentOfChange();
}

void Life::Drop(Component& component)
{
    component.m_running = false;
    component.m_destroyed = true;
    component.GetLink()->alive = false;
    RoutineRun::OnHostDestroyed(component);
    component.GetClass().ReleaseHeld(component);
    if (!component.m_object->m_template) component.m_class->Unlist(component);
    Bury(component);
}

void Life::Bury(Object& object) { s_buried.push_back({&object, Clock::Real()}); }

void Life::EndMarked()
{
    for (size_t i = 0; i < s_delayed.size();) {
        if (s_delayed[i].gameTime > Clock::Game()) {
            ++i;
            continue;
        }
        if (Object* object = s_delayed[i].object.get()) MarkForEnd(*object);
        s_delayed.erase(s_delayed.begin() + long(i));
    }
    // What their hooks mark goes in the same step.
    for (size_t i = 0; i < s_marked.size(); ++i)
        if (Ref<Object> object = s_marked[i]) End(*object);
    s_marked.clear();
}

void Life::EndLater(const Ref<Object>& object, double gameTime) { s_delayed.push_back({object, gameTime}); }

void Life::FreeEnded(Free which)
{
    auto isDue = [which](const Buried& buried) { return which == Free::All || buried.realTime + kMemoryStays <= Clock::Real(); };
    if (s_buried.empty() || !isDue(s_buried.front())) return;
    s_frames.Clean();
    s_afterAnimation.Clean();
    s_physics.Clean();
    std::erase_if(s_beginning, [](Component* component) { return component->m_destroyed; });

    std::vector<Buried> running;
    while (!s_buried.empty() && isDue(s_buried.front())) {
        Buried buried = s_buried.front();
        s_buried.pop_front();
        if (buried.object->GetLink()->routines > 0) running.push_back(buried);
        else Guarded("destructor", [&] { delete buried.object; });
    }
    for (Buried& buried : running) s_buried.push_back({buried.object, Clock::Real()});
}

// ---- Frame

static const bool s_hooked = [] {
    OnStep(FrameStep::FirstFrames, Life::RunFirstFrames);
    OnStep(FrameStep::Physics, [] { s_physics.Run<&Component::OnPhysics>("OnPhysics"); });
    OnStep(FrameStep::Frames, [] { s_frames.Run<&Component::OnFrame>("OnFrame"); });
    OnStep(FrameStep::AfterAnimation, [] {
        Life::RunFirstFrames();
        s_afterAnimation.Run<&Component::OnAfterAnimation>("OnAfterAnimation");
    });
    OnStep(FrameStep::Destruction, Life::EndMarked);
    OnStep(FrameStep::LateDestruction, [] {
        Life::EndMarked();
        Life::FreeEnded(Life::Free::Old);
    });
    App::onPause.Add([](bool paused) { TellAll(HookAppPause, "OnAppPause", [=](Component& c) { c.OnAppPause(paused); }); });
    App::onFocus.Add([](bool focused) { TellAll(HookAppFocus, "OnAppFocus", [=](Component& c) { c.OnAppFocus(focused); }); });
    App::onQuit.Add([] { TellAll(HookAppQuit, "OnAppQuit", [](Component& c) { c.OnAppQuit(); }); });
    return true;
}();
