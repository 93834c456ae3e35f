#include "engine/ui/Layout.h"

#include "engine/core/Guard.h"
#include "engine/core/Reset.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"

DESCRIBE(LayoutController) {}

static std::vector<Ref<SceneObject>> s_waiting; // tops of layouts
static SceneObject* s_current;                  // the top of the one that is being done
static const bool s_hung = OnStep(FrameStep::Layout, Layout::Update);
static const OnReload s_reset([] { s_waiting.clear(); });

// The running component of this class or interface.
template <class T>
static T* Find(const SceneObject& object)
{
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->IsComponentRunning()) continue;
        if (void* found = KindOf<T>().In(*component)) return static_cast<T*>(found);
    }
    return nullptr;
}

void LayoutController::OnDisabled()
{
    m_waits = false;
    MarkLayout(); // of what it stood in
}

void LayoutController::MarkLayout() { Layout::Mark(GetObject()); }

void Layout::Mark(SceneObject& object)
{
    // A group makes one layout together with the groups above it.
    SceneObject* top = nullptr;
    for (SceneObject* at = &object; at; at = at->ParentInPlace()) {
        LayoutGroup* group = Find<LayoutGroup>(*at);
        if (group) {
            group->ForgetMeasures(LayoutAxis::Horizontal);
            group->ForgetMeasures(LayoutAxis::Vertical);
        }
        if (group || Find<ContentSizeFitter>(*at)) top = at;
        else if (at != &object) break;
    }
    if (!top || top == s_current) return;
    LayoutController* controller = Find<LayoutController>(*top);
    if (std::exchange(controller->m_waits, true)) return;
    s_waiting.emplace_back(top);
}

LayoutSize Layout::SizeOf(const SceneObject& object, LayoutAxis axis)
{
    LayoutSize size;
    int priorities[3] = {INT_MIN, INT_MIN, INT_MIN};
    auto hear = [&](int which, float& best, float wish, int priority) {
        if (wish < 0 || priority < priorities[which] || (priority == priorities[which] && wish <= best)) return;
        best = wish;
        priorities[which] = priority;
    };
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->IsComponentRunning()) continue;
        if (void* found = KindOf<LayoutSource>().In(*component)) {
            auto* source = static_cast<LayoutSource*>(found);
            LayoutSize wish = source->GetLayoutSize(axis);
            hear(0, size.min, wish.min, source->GetLayoutPriority());
            hear(1, size.preferred, wish.preferred, source->GetLayoutPriority());
            hear(2, size.flexible, wish.flexible, source->GetLayoutPriority());
        } else if (void* graphic = KindOf<Graphic>().In(*component)) {
            auto* shown = static_cast<Graphic*>(graphic);
            hear(1, size.preferred, axis == LayoutAxis::Horizontal ? shown->GetPreferredWidth() : shown->GetPreferredHeight(), 0);
        }
    }
    return size;
}

float Layout::GetMinSize(const SceneObject& object, LayoutAxis axis) { return std::max(SizeOf(object, axis).min, 0.0f); }

float Layout::GetPreferredSize(const SceneObject& object, LayoutAxis axis)
{
    LayoutSize size = SizeOf(object, axis);
    return std::max({size.min, size.preferred, 0.0f});
}

// One half of the work along one axis. First the fitters, from the bottom up, since groups may take the sizes of their
// children as they are; then the groups, from the top down.
void Layout::Apply(SceneObject& object, LayoutAxis axis, bool groups)
{
    auto applyOwn = [&] {
        for (size_t i = 0; i < object.ComponentsInPlace().size(); ++i) {
            Component* component = object.ComponentsInPlace()[i];
            void* found = component->IsComponentRunning() ? KindOf<LayoutController>().In(*component) : nullptr;
            auto* controller = static_cast<LayoutController*>(found);
            if (!controller || controller->ArrangesChildren() != groups) continue;
            Guarded("layout", [&] { controller->ApplyLayout(axis); });
        }
    };
    if (groups) applyOwn();
    for (size_t i = 0; i < object.ChildrenInPlace().size(); ++i) {
        SceneObject& child = *object.ChildrenInPlace()[i];
        if (child.IsActive() && Find<LayoutController>(child)) Apply(child, axis, groups);
    }
    if (!groups) applyOwn();
}

void Layout::ForgetBelow(SceneObject& object, LayoutAxis axis)
{
    LayoutController* controller = Find<LayoutController>(object);
    if (!controller) return;
    controller->m_waits = false;
    if (LayoutGroup* group = Find<LayoutGroup>(object)) group->ForgetMeasures(axis);
    for (SceneObject* child : object.ChildrenInPlace()) ForgetBelow(*child, axis);
}

void Layout::Arrange(SceneObject& top)
{
    SceneObject* before = std::exchange(s_current, &top);
    for (LayoutAxis axis : {LayoutAxis::Horizontal, LayoutAxis::Vertical}) {
        ForgetBelow(top, axis); // heights follow from the widths that have just been set
        Apply(top, axis, false);
        Apply(top, axis, true);
    }
    s_current = before;
}

// What one layout resizes may be the frame of others, which then wait in turn.
void Layout::SettleWaiting(const SceneObject* below)
{
    constexpr int kRounds = 16; // layouts that never agree go on in the next frame
    for (int round = 0; round < kRounds && !s_waiting.empty(); ++round) {
        static std::vector<Ref<SceneObject>> tops;
        tops.clear();
        std::swap(tops, s_waiting);
        for (const Ref<SceneObject>& top : tops) {
            if (!top) continue;
            if (below && !top->IsBelow(*below)) {
                s_waiting.push_back(top);
                continue;
            }
            LayoutController* controller = Find<LayoutController>(*top);
            if (controller && std::exchange(controller->m_waits, false)) Arrange(*top);
        }
        if (below && !std::any_of(s_waiting.begin(), s_waiting.end(), [&](auto& top) { return top && top->IsBelow(*below); })) return;
    }
}

void Layout::Rebuild(SceneObject& object)
{
    if (Find<LayoutController>(object)) Arrange(object);
    SettleWaiting(&object);
}

void Layout::Update()
{
    Canvas::PlaceAll();
    SettleWaiting(nullptr);
}
