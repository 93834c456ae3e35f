#include "events/contests/SimpleMessagePopup_R44.h"

#include "engine/ui/Text.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_r44_simple_message_popup";

DESCRIBE(SimpleMessagePopup_R44)
{
    TEMPLATE("Prefabs/frontEnd_r44_simple_message_popup");
    FIELDS(titleText, messageText, orangeButton, greenButton)
    BUTTONS(OnClickedConfirm)
}

void SimpleMessagePopup_R44::Show(const Message& message)
{
    UIManager::Instance()->QueuePush(kScreen,
        New<ScreenInfo>(ScreenInfo{{"title", message.title}, {"body", message.body}, {"buttonText", message.button},
            {"callback", message.confirm}, {"Type", int(message.isGreen)}}),
        /*showOnTop*/ true);
}

Routine SimpleMessagePopup_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isGreen = info->TryGet<int>("Type") != 0;
    Write(titleText, info->TryGet<std::string>("title"));
    Write(messageText, info->TryGet<std::string>("body"));
    Switch(orangeButton, !isGreen);
    Switch(greenButton, isGreen);
    if (const Ref<SceneObject> button = isGreen ? greenButton : orangeButton)
        Write(button->GetComponentBelow<Text>(Inactive::Include), info->TryGet<std::string>("buttonText"));
    m_confirm = info->TryGet<Callback<>>("callback");
    isConfirmClicked = false;
    return UIScreen::PushRoutine(std::move(info));
}

void SimpleMessagePopup_R44::OnClickedConfirm()
{
    if (std::exchange(isConfirmClicked, true)) return;
    Back();
}

Routine SimpleMessagePopup_R44::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    const Callback<> confirm = std::exchange(m_confirm, nullptr);
    if (std::exchange(isConfirmClicked, false)) confirm();
}
