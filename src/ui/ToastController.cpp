#include "ui/ToastController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/NotBuilt.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "ui/UILoaders.h"

DESCRIBE(ToastController::Config) { FIELDS(id, icon, iconScale, titleTextRef, descTextRef, descTextMultiRef, color, r26ToastType) }
DESCRIBE(ToastController) {}

Ref<ToastController> ToastController::Instance()
{
    const Ref<SimplePopupLoader>& loader = SimplePopupLoader::Instance();
    return loader ? loader->ToastController() : nullptr;
}
bool ToastController::HasInstance() { return bool(Instance()); }

void ToastController::ShowInformationalToast(const std::string&) { NOT_BUILT(); }
void ToastController::ShowActionableToast(const std::string&, const std::string&) { NOT_BUILT(); }
void ToastController::ShowProgressToast(R26_ProgressToastType, const Value&) { NOT_BUILT(); }
void ToastController::ShowAllianceHelpReceived() { NOT_BUILT(); }
void ToastController::ShowRosterLockFC() { NOT_BUILT(); }
void ToastController::ShowInjuredWrestler() { NOT_BUILT(); }
void ToastController::CheckShowSpecialToastTermOfUse() { NOT_BUILT(); }
void ToastController::Show(const Ptr<QueueItem>&, bool) { NOT_BUILT(); }
void ToastController::Show(const Ptr<QueueItem>&, float) { NOT_BUILT(); }
void ToastController::Stop(const std::string&) { NOT_BUILT(); }
void ToastController::R25_HideMessage(const std::string&) { NOT_BUILT(); }
bool ToastController::IsShowing() const { NOT_BUILT(); return false; }
bool ToastController::IsTermOfUseToast() const { NOT_BUILT(); return false; }
void ToastController::OnClickToast() { NOT_BUILT(); }
void ToastController::OnClickSkipAll() { NOT_BUILT(); }
