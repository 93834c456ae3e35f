#pragma once
#include "core/Singleton.h"
#include "engine/input/PointerEvent.h"
#include "gacha/opening/CardPackage.h"

// The area in front of the package. It feels the finger as it comes down: taps follow each other quickly here.
class GachaClickArea : public Singleton<GachaClickArea>, public PointerDownHandler, public SubmitHandler {
    COMPONENT(GachaClickArea, Singleton<GachaClickArea>)
public:
    void Subscribe(const Ref<GachaClickAreaObserver>& observer) { observers.Add(observer); }
    void UnSubscribe(const Ref<GachaClickAreaObserver>& observer) { observers.Remove(observer); }
    void OnClick();
    void OnPointerDown(PointerEvent&) override { OnClick(); }
    void OnSubmit(InputEvent&) override { OnClick(); }

private:
    List<Ref<GachaClickAreaObserver>> observers;
};
