#include "app/moments/WholeScreen.h"

#include "core/PersistentObject.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/tweens/CanvasFader.h"

static constexpr int kFirstThatStays = 800; // in sorting order: celebrations, questions, errors

static bool IsAtOrBelow(const SceneObject* object, const SceneObject& top)
{
    while (object && object != &top) object = object->GetParent().get();
    return object;
}

void WholeScreen::Take(const SceneObject& own, float seconds)
{
    GiveBack(0);
    for (const Ref<Canvas>& canvas : FindEvery<Canvas>()) {
        SceneObject& object = canvas->GetObject();
        if (!canvas->IsRootCanvas() || canvas->GetSortingOrder() >= kFirstThatStays || object.GetName() == "UI Clear" ||
            IsAtOrBelow(&object, own) || canvas->GetComponentAbove<PersistentObject>() ||
            canvas->GetComponentAbove<ParticleCanvasController>())
            continue;
        Ref<CanvasFader> fader = object.GetComponent<CanvasFader>();
        if (!fader) fader = &object.AddComponent<CanvasFader>();
        fader->FadeStart(seconds);
        m_faders.Add(fader);
    }
}

void WholeScreen::GiveBack(float seconds)
{
    for (const Ref<CanvasFader>& fader : std::exchange(m_faders, {}))
        if (fader) fader->FadeBackIn(seconds);
}
