#include "core/ZQXTouchInputModule.h"

#include "core/InputLock.h"
#include "engine/input/EventSystem.h"
#include "engine/system/App.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ZQXTouchInputModule) {}

static const bool s_hung = App::onInitialise.Add([] { EventSystem::Current().UseModule<ZQXTouchInputModule>(); });

bool ZQXTouchInputModule::IsLocked() const
{
    const Ref<UIManager>& screens = UIManager::Instance();
    return InputLock::IsLocked(true) || (screens && (screens->isScreenBusy || screens->QueueCount() > 0));
}
