#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

#include <optional>
#include <string>

struct InAppMessage;

// A dialog of the system with two buttons, in the game's own words. Each button has a call, or an address to open.
struct SystemDialogData {
    std::string title, message, yesButtonText, noButtonText;
    Callback<> yesButtonAction, noButtonAction;
    std::string yesButtonLink, noButtonLink;
    // For the reports.
    std::string screenId, screenName, screenCategory, screenSubCategory;
    std::optional<std::string> previousScreenId, previousScreenName, previousScreenCategory, flowName;
    std::optional<int> flowOrder;
    std::optional<std::string> screenContent;
};

namespace SystemDialogApi {
void Begin();
void Show(SystemDialogData dialog);
void Show(const std::string& placement, const InAppMessage& message);
}

// Hears from the phone what becomes of them.
class SystemDialogNativeProxy : public Component {
    COMPONENT(SystemDialogNativeProxy, Component)
public:
    void OnSystemDialogDisplay(std::string payload);
    void OnSystemDialogPositiveAction(std::string payload);
    void OnSystemDialogNegativeAction(std::string payload);
    void OnSystemDialogAction(std::string payload) { OnSystemDialogPositiveAction(payload); }

    void OnCreated() override;
};
