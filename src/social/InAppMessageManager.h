#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"

struct InAppMessage;
class SimpleInAppMessagePopup;

// Screens name the moment; the service knows whether the makers have something to say to this player then.
//
//     InAppMessageManager::Instance()->TriggerMessage("HOME");
//
// What the SDK doesn't draw by itself comes in popups of the game, one for each message.
class InAppMessageManager : public ZQXSingleton<InAppMessageManager> {
    COMPONENT(InAppMessageManager, ZQXSingleton<InAppMessageManager>)
public:
    // `buttons`: what the buttons of the message do besides leading somewhere. A single one is for all of them.
    void TriggerMessage(const std::string& placement, const List<Callback<>>& buttons = {});

    List<Callback<>> GetButtonCallback(const std::string& placement) const { return m_buttons.Get(placement); }
    bool IsShowing(const std::string& placement) const;

    // No lesson, nothing locked, and the player knows his way: time for a message.
    static bool IsCalm();

private:
    bool StartMessagingService();
    void OnRetrieved(const List<Ptr<InAppMessage>>& messages);
    void OnMessage(const std::string& placement, const Ptr<InAppMessage>& message);
    void OnCanvas(const Ref<SceneObject>& canvas);

    bool m_hasStarted = false, m_hasMessages = false;
    std::string m_waiting; // the placement to ask for when the first messages are here
    Map<std::string, List<Callback<>>> m_buttons;
    List<Ref<SimpleInAppMessagePopup>> m_popups;
};
