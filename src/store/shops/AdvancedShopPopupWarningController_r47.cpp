#include "store/shops/AdvancedShopPopupWarningController_r47.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(AdvancedShopPopupWarningController_r47)
{
    TEMPLATE("Prefabs/frontEnd_advanced_shop_popup_warning_r47");
    FIELDS(title, content, okLabel, closeLabel, closeButton)
    BUTTONS(OnButtonOK, CloseScreenAndCallback)
}

Routine AdvancedShopPopupWarningController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo given = info ? *info : ScreenInfo();
    const auto write = [&](const Ref<Text>& label, const char* key, const char* otherwise) {
        const std::string text = given.KeyExists(key) ? given.TryGet<std::string>(key) : otherwise;
        if (!text.empty()) Write(label, ZQXLocalization::Get(text));
    };
    write(title, POPUP_TITLE, "!!R47_SHOP_EXPIRED_WARNING");
    write(content, CONTENT_TEXT, "");
    write(okLabel, BUTTON_OK_LABEL, "!!BUTTON_OK");
    write(closeLabel, BUTTON_CLOSE_LABEL, "!!R47_BUTTON_CLOSE");
    Switch(closeButton, given.TryGet<bool>(SHOW_BUTTON_NO));
    m_ok = given.TryGet<Callback<>>(CALLBACK_BUTTON_OK);
    m_close = given.TryGet<Callback<>>(CALLBACK_BUTTON_CLOSE);
    co_await UIScreen::PushRoutine(info);
}

void AdvancedShopPopupWarningController_r47::Leave(Callback<> answer)
{
    const Ref self = this;
    if (answer) answer();
    if (self) Back();
}
