#include "ui/text/LoadingTextController_R33.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"

DESCRIBE(LoadingTextController_R33)
{
    FIELDS(loadingTxt, dotTxt)
    OPTIONAL_FIELDS(OverrideLoadingText)
}

void LoadingTextController_R33::OnEnabled()
{
    if (!loadingTxt)
        if (const List<Ref<Text>> texts = GetComponentsBelow<Text>(Inactive::Include); texts.size() >= 2) {
            loadingTxt = texts[0];
            dotTxt = texts[1];
        }
    ShowLoadingText(OverrideLoadingText.empty() ? "!!R33_LOADING_CAPS" : OverrideLoadingText);
}

void LoadingTextController_R33::ShowLoadingText(const std::string& key)
{
    for (const Ref<Text>& text : {loadingTxt, dotTxt})
        if (text) text->SetText("");
    loadingLabel = key;
    if (m_dots) m_dots.Stop();
    m_dots = StartRoutine(CountDots());
}

Routine LoadingTextController_R33::CountDots()
{
    constexpr size_t kUsual = 8; // s; a lost answer takes up to a minute
    if (loadingTxt) loadingTxt->SetText(ZQXLocalization::Get(loadingLabel));
    for (size_t second = 0;; ++second) {
        if (second == kUsual && loadingTxt) loadingTxt->SetText(ZQXLocalization::Get("!!LOADING_LONG"));
        if (dotTxt) dotTxt->SetText(std::string_view("...").substr(0, second % 4));
        co_await RealSeconds(1);
    }
}

void LoadingTextController_R33::HideLoadingText()
{
    if (m_dots) m_dots.Stop();
    if (loadingTxt) loadingTxt->SetText("");
    OverrideLoadingText.clear();
}
