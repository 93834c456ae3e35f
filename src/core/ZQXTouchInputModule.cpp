#include "core/ZQXTouchInputModule.h"

#include "core/InputLock.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/system/App.h"
#include "ui/KeyFocus.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ZQXTouchInputModule) {}

static const bool s_hooked = App::onInitialise.Add([] { EventSystem::Current().UseModule<ZQXTouchInputModule>(); });

static bool AreScreensChanging()
{
    const Ref<UIManager>& screens = UIManager::Instance();
    return screens && (screens->isScreenBusy || screens->QueueCount() > 0);
}

bool ZQXTouchInputModule::IsLocked() const { return InputLock::IsLocked(true) || AreScreensChanging() || ReadingPause::IsForAll(); }

bool ZQXTouchInputModule::HearsWhileLocked(const Ref<SceneObject>& touched) const
{
    const Ref<SceneObject> button = FindHandler<PointerClickHandler>(touched);
    return button && button->GetTag() == "NeverLocked" && !AreScreensChanging();
}

bool ZQXTouchInputModule::HearsPress(const Ref<SceneObject>& touched, Vector2 place) const
{
    const Ref<SceneObject> button = FindHandler<PointerClickHandler>(touched);
    return ReadingPause::HearsPress(place, button && button->GetTag() == "Costs");
}

bool ZQXTouchInputModule::HearsKey(const Ref<SceneObject>& chosen)
{
    const bool hears = ReadingPause::HearsKey(Key::Return, chosen->GetTag() == "Costs");
    ReadingPause::Follow(Key::Return);
    return hears;
}

void ZQXTouchInputModule::ProcessTouchPress(PointerEvent& event, bool pressed, bool released)
{
    if (pressed || released) ReadingPause::Follow(event.position);
    InputModule::ProcessTouchPress(event, pressed, released);
}

void ZQXTouchInputModule::Process()
{
    if (!IsLocked()) ProcessKeyFocus();
    InputModule::Process();
}
