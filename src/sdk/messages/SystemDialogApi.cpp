#include "sdk/messages/SystemDialogApi.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/NativeLayer.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"
#include "sdk/messages/InAppMessageApi.h"
#include "sdk/NorvanePlatform.h"

DESCRIBE(SystemDialogNativeProxy)
{
    OPERATIONS(OnSystemDialogDisplay, OnSystemDialogPositiveAction, OnSystemDialogNegativeAction, OnSystemDialogAction)
}

// The text that travels to the phone and back: the id of a dialog of the game's, or all that a message's answer needs.
enum Payload { kPlacement, kId, kYesLink, kNoLink, kCategory, kSubCategory, kFlow, kParts };

namespace {
struct OpenDialogs {
    Map<std::string, SystemDialogData> byId;
};
}

static Map<std::string, SystemDialogData>& Open() { return NorvaneServiceFactory::GetService<OpenDialogs>()->byId; }

void SystemDialogApi::Begin()
{
    if (!FindFirst<SystemDialogNativeProxy>()) SceneObject::Make("SystemDialogNativeProxy").AddComponent<SystemDialogNativeProxy>();
}

void SystemDialogNativeProxy::OnCreated() { SceneManager::KeepThroughLoads(GetObject()); }

static void ShowNative(
    const std::string& title, const std::string& message, const std::string& yes, const std::string& no, const std::string& payload)
{
    NativeLayer::Call("com.norvane.messaging.MessagingEventManager", "showSystemDialog", {title, message, yes, no, payload});
}

void SystemDialogApi::Show(SystemDialogData dialog)
{
    const std::string id = Random::Guid();
    ShowNative(dialog.title, dialog.message, dialog.yesButtonText, dialog.noButtonText, id);
    Open().Set(id, std::move(dialog));
}

void SystemDialogApi::Show(const std::string& placement, const InAppMessage& message)
{
    std::string payload = placement + ";" + message.Id;
    for (const char* key : {"yesButtonAction", "noButtonAction", "screenCategory", "screenSubCategory", "flowName"})
        payload += ";" + message.Property(key);
    ShowNative(message.Property("title"), message.Property("message"), message.Property("yesButtonText"), message.Property("noButtonText"),
        payload);
}

// ---- What comes back

static UIEvent Describe(const SystemDialogData& dialog)
{
    return {.screenId = dialog.screenId,
        .screenName = dialog.screenName,
        .screenType = "pop-up",
        .screenCategory = dialog.screenCategory,
        .screenSubcategory = dialog.screenSubCategory,
        .previousScreenId = dialog.previousScreenId,
        .previousScreenName = dialog.previousScreenName,
        .previousScreenCategory = dialog.previousScreenCategory,
        .screenContent = dialog.screenContent,
        .flowName = dialog.flowName,
        .flowOrder = dialog.flowOrder};
}

static ShownMessage Describe(const List<std::string>& parts, int flowOrder)
{
    return {.id = parts[kId],
        .placement = parts[kPlacement],
        .screenCategory = parts[kCategory],
        .screenSubcategory = parts[kSubCategory],
        .previousScreenId = "",
        .previousScreenName = "",
        .flowName = parts[kFlow],
        .flowOrder = flowOrder};
}

void SystemDialogNativeProxy::OnSystemDialogDisplay(std::string payload)
{
    const List<std::string> parts = Split(payload, ';');
    if (parts.Count() == kParts) return InAppMessagingPackage::InAppMessageApi()->HandleImpression(Describe(parts, 1));
    if (parts.Count() != 1) return QVLogger::LogWarning("InApp-OnSystemDialogDisplay: not matching string [" + payload + "]");
    if (const SystemDialogData* dialog = Open().Find(payload)) {
        UIEvent event = Describe(*dialog);
        event.interactionType = "load";
        event.interactionObject = dialog->screenId;
        event.interactionObjectCategory = "display";
        AnalyticsPackage::Events().TrackUI(event);
    }
}

static void OpenLink(const std::string& link)
{
    if (!link.empty()) NorvanePlatform::Instance()->HandleNativeOpenUrl(link);
}

static void Answer(const std::string& payload, bool yes)
{
    const char* button = yes ? "YesButton" : "NoButton";
    const List<std::string> parts = Split(payload, ';');
    if (parts.Count() == kParts) {
        InAppMessagingPackage::InAppMessageApi()->HandleAction(Describe(parts, 2), button);
        return OpenLink(parts[yes ? kYesLink : kNoLink]);
    }
    if (parts.Count() != 1) return QVLogger::LogWarning("InApp-OnSystemDialogAction: not matching string [" + payload + "]");
    const SystemDialogData* open = Open().Find(payload);
    if (!open) return;
    const SystemDialogData dialog = *open;
    Open().Remove(payload);
    UIEvent event = Describe(dialog);
    event.interactionObject = button;
    if (event.flowOrder) ++*event.flowOrder;
    AnalyticsPackage::Events().TrackUI(event);
    if (dialog.yesButtonAction && dialog.noButtonAction) (yes ? dialog.yesButtonAction : dialog.noButtonAction)();
    else OpenLink(yes ? dialog.yesButtonLink : dialog.noButtonLink);
}

void SystemDialogNativeProxy::OnSystemDialogPositiveAction(std::string payload) { Answer(payload, true); }
void SystemDialogNativeProxy::OnSystemDialogNegativeAction(std::string payload) { Answer(payload, false); }
