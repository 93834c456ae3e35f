#pragma once
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class RawImage;
class Text;
struct InAppMessage;

// One message of the makers: a picture, up to two buttons, and how long the offer lasts. It opens when its picture is here, and only
// in a calm moment; a lesson that begins closes it.
class SimpleInAppMessagePopup : public Component {
    COMPONENT(SimpleInAppMessagePopup, Component)
public:
    enum class URLType { DeepLink, WebURL, Chained, Store };

    static bool CanShow(const InAppMessage& message);
    void OnTriggeredMessage(const std::string& placement, const Ptr<InAppMessage>& message);
    bool IsOpenFor(const std::string& placement) const { return m_isOpen && m_placement == placement; }
    void OnClickPrimary() { OnActionButtonClick(PRIMARY_BUTTON_INDEX); }
    void OnClickSecondary() { OnActionButtonClick(SECONDARY_BUTTON_INDEX); }
    void Close();
    void OnFrame() override;
    void OnDisabled() override;

private:
    static constexpr int SECONDARY_BUTTON_INDEX = 0, PRIMARY_BUTTON_INDEX = 1;
    struct ButtonData {
        std::string Name, ActionLink;
    };
    static ButtonData ReadButton(const InAppMessage& message, const std::string& property);
    Routine LoadBackgroundImageFromURL(std::string url);
    void ShowRemainingMessageTime();
    void Open();
    void OnActionButtonClick(int index);
    void Follow(const std::string& link, int index);

    Ref<CanvasGroup> popupCanvas;
    Ref<RectTransform> panel;
    Ref<RawImage> BackgroundImage;
    Ref<SceneObject> shade, primaryButton, secondaryButton, remainingTimeObject;
    Ref<Text> primaryLabel, secondaryLabel, remainingTimeLabel;

    Ptr<InAppMessage> m_message;
    std::string m_placement;
    URLType m_urlType = URLType::DeepLink;
    ButtonData m_buttons[2];
    bool m_isOpen = false;
};
