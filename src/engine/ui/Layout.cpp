#include "engine/ui/Layout.h"

#include "engine/core/Guard.h"
#include "engine/scene/ComponentCast.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"
#include <algorithm>

DESCRIBE(LayoutController) {}

static std::vector<Ref<SceneObject>> s_waiting; // tops of layouts
static SceneObject* s_current;                  // the top of the one that is being done
static const bool s_hooked = OnStep(FrameStep::Layout, Layout::Update);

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
        LayoutGroup* group = FindRunning<LayoutGroup>(*at);
        if (group) {
            group->ForgetMeasures(LayoutAxis::Horizontal);
            group->ForgetMeasures(LayoutAxis::Vertical);
        }
        if (group || FindRunning<ContentSizeFitter>(*at)) top = at;
        else if (at != &object) break;
    }
    if (!top || top == s_current) return;
    LayoutController* controller = FindRunning<LayoutController>(*top);
    if (std::exchange(controller->m_waits, true)) return;
    s_waiting.emplace_back(top);
}

namespace {
// One length that several components of an object may ask for: the highest priority wins, and among equals the largest wish.
struct Wish {
    float size = -1;
    int priority = INT_MIN;

    void Hear(float otherSize, int otherPriority)
    {
        if (otherSize < 0 || otherPriority < priority || (otherPriority == priority && otherSize <= size)) return;
        size = otherSize;
        priority = otherPriority;
    }
};
} // namespace

LayoutSize Layout::SizeOf(const SceneObject& object, LayoutAxis axis)
{
    Wish min, preferred, flexible;
    for (Component* component : object.ComponentsInPlace()) {
        if (LayoutSource* source = AsRunning<LayoutSource>(*component)) {
            const LayoutSize size = source->GetLayoutSize(axis);
            const int priority = source->GetLayoutPriority();
            min.Hear(size.min, priority);
            preferred.Hear(size.preferred, priority);
            flexible.Hear(size.flexible, priority);
        } else if (const Graphic* graphic = AsRunning<Graphic>(*component)) {
            preferred.Hear(axis == LayoutAxis::Horizontal ? graphic->GetPreferredWidth() : graphic->GetPreferredHeight(), 0);
        }
    }
    return {min.size, preferred.size, flexible.size};
}

float Layout::GetMinSize(const SceneObject& object, LayoutAxis axis) { return std::max(SizeOf(object, axis).min, 0.0f); }

float Layout::GetPreferredSize(const SceneObject& object, LayoutAxis axis)
{
    LayoutSize size = SizeOf(object, axis);
    return std::max({size.min, size.preferred, 0.0f});
}

// One half of the work along one axis. First the fitters, from the bottom up, since groups may take the sizes of their
// children as they are; then the groups, from the top down.
void Layout::Apply(SceneObject& object, LayoutAxis axis, Pass pass)
{
    const bool groups = pass == Pass::Groups;
    auto applyOwn = [&] {
        for (size_t i = 0; i < object.ComponentsInPlace().size(); ++i) {
            LayoutController* controller = AsRunning<LayoutController>(*object.ComponentsInPlace()[i]);
            if (!controller || controller->ArrangesChildren() != groups) continue;
            Guarded("layout", [&] { controller->ApplyLayout(axis); });
        }
    };
    if (groups) applyOwn();
    for (size_t i = 0; i < object.ChildrenInPlace().size(); ++i) {
        SceneObject& child = *object.ChildrenInPlace()[i];
        if (child.IsActive() && FindRunning<LayoutController>(child)) Apply(child, axis, pass);
    }
    if (!groups) applyOwn();
}

void Layout::ForgetBelow(SceneObject& object, LayoutAxis axis)
{
    LayoutController* controller = FindRunning<LayoutController>(object);
    if (!controller) return;
    controller->m_waits = false;
    if (LayoutGroup* group = FindRunning<LayoutGroup>(object)) group->ForgetMeasures(axis);
    for (SceneObject* child : object.ChildrenInPlace()) ForgetBelow(*child, axis);
}

void Layout::Arrange(SceneObject& top)
{
    SceneObject* before = std::exchange(s_current, &top);
    for (LayoutAxis axis : {LayoutAxis::Horizontal, LayoutAxis::Vertical}) {
        ForgetBelow(top, axis); // heights follow from the widths that have just been set
        Apply(top, axis, Pass::Fitters);
        Apply(top, axis, Pass::Groups);
    }
    s_current = before;
}

// What one layout resizes may be the frame of others, which then wait in turn.
void Layout::SettleWaiting(const SceneObject* below)
{
    constexpr int kRounds = 16; // layouts that never agree go on in the next frame
    const auto isDue = [below](const Ref<SceneObject>& top) { return !below || (top && top->IsBelow(*below)); };
    for (int round = 0; round < kRounds && std::ranges::any_of(s_waiting, isDue); ++round) {
        // A list of its own: whoever hears of a new size may ask for a layout, which leads here again.
        const std::vector<Ref<SceneObject>> tops = std::exchange(s_waiting, {});
        for (const Ref<SceneObject>& top : tops) {
            if (!top) continue;
            if (!isDue(top)) {
                s_waiting.push_back(top);
                continue;
            }
            LayoutController* controller = FindRunning<LayoutController>(*top);
            if (controller && std::exchange(controller->m_waits, false)) Arrange(*top);
        }
    }
}

void Layout::Rebuild(SceneObject& object)
{
    if (FindRunning<LayoutController>(object)) Arrange(object);
    SettleWaiting(&object);
}

void Layout::Update()
{
    Canvas::PlaceAll();
    SettleWaiting(nullptr);
}
