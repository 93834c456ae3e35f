#include "social/InAppMessageManager.h"

#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "sdk/canvas/SchemaRenderApi.h"
#include "sdk/messages/InAppMessageApi.h"
#include "social/SimpleInAppMessagePopup.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"

DESCRIBE(InAppMessageManager) {}

bool InAppMessageManager::StartMessagingService()
{
    const Ptr<IInAppMessageApi> service = InAppMessagingPackage::InAppMessageApi();
    if (!service) return false;
    if (std::exchange(m_hasStarted, true)) return true;
    service->EnableServerConnection();
    service->OnInAppMessagesRetrieved() += Bind(this, &InAppMessageManager::OnRetrieved);
    service->OnTriggeredNewInAppMessage += Bind(this, &InAppMessageManager::OnMessage);
    SchemaRenderApi::onCanvas += Bind(this, &InAppMessageManager::OnCanvas);
    return true;
}

void InAppMessageManager::TriggerMessage(const std::string& placement, const List<Callback<>>& buttons)
{
    if (!StartMessagingService()) return;
    const Ptr<IInAppMessageApi> service = InAppMessagingPackage::InAppMessageApi();
    if (!buttons.empty()) m_buttons.Set(placement, buttons);
    service->FetchInAppMessages();
    if (m_hasMessages) service->TriggerInAppMessage(placement);
    else m_waiting = placement; // the last one counts
    service->StopInAppMessagePoller();
}

void InAppMessageManager::OnRetrieved(const List<Ptr<InAppMessage>>& messages)
{
    const Ptr<IInAppMessageApi> service = InAppMessagingPackage::InAppMessageApi();
    std::set<std::string> ids;
    for (const Ptr<InAppMessage>& message : messages) ids.insert(message->Id);
    service->ChangePrefetchedMessages(std::move(ids));
    if (!std::exchange(m_hasMessages, true)) service->TriggerInAppMessage(m_waiting);
}

void InAppMessageManager::OnMessage(const std::string& placement, const Ptr<InAppMessage>& message)
{
    if (!SimpleInAppMessagePopup::CanShow(*message) || !IsCalm()) return;
    m_popups.RemoveIf([](const Ref<SimpleInAppMessagePopup>& popup) { return !popup; });
    const Ref<SceneObject> object = Instantiate(Template::Load("Prefabs/InAppMessage"), &GetObject());
    const Ref<SimpleInAppMessagePopup> popup = object->GetComponent<SimpleInAppMessagePopup>();
    m_popups.Add(popup);
    popup->OnTriggeredMessage(placement, message);
}

// What the SDK draws goes away with the device's key, as everything does; the screen below it stays.
void InAppMessageManager::OnCanvas(const Ref<SceneObject>& canvas)
{
    BackButtonManager::Listen(Bind(canvas.get(), [](SceneObject&) { SchemaRenderApi::CloseCanvas(); }));
}

bool InAppMessageManager::IsShowing(const std::string& placement) const
{
    return m_popups.Any([&](const Ref<SimpleInAppMessagePopup>& popup) { return popup && popup->IsOpenFor(placement); });
}

bool InAppMessageManager::IsCalm()
{
    return TutorialController::HasInstance() && TutorialController::IsFTUEComplete() && !TutorialController::IsTeaching() &&
           TutorialController::Instance()->IsBlockComplete("NewPlayerLeagueR42") && SimplePopupController::HasInstance() &&
           !SimplePopupController::Instance()->isInputLocked;
}
