#include "app/startup/NewLoadingUI_R43.h"

#include "app/startup/TemplateLoaders.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

DESCRIBE(NewLoadingUI_R43)
{
    TEMPLATE("Prefabs/UI_LoadingProgressAnimation");
    FIELDS(messageLabel, percentLabel, progressBar, progressBarFill)
}

Ref<NewLoadingUI_R43> NewLoadingUI_R43::Instance() { return LoadingProgressUILoader::Find(); }

void NewLoadingUI_R43::OnFirstFrame()
{
    // A download may have shown its own message, or ended, before this frame.
    if (m_isShown && messageLabel && messageLabel->GetText().empty()) messageLabel->SetText(ZQXLocalization::Get("!!R36_LOADING"));
}

void NewLoadingUI_R43::OnFrame()
{
    if (!m_isShown) return;
    m_sinceAsked += Clock::GameDelta();
    if (m_sinceAsked > COUNTER_INTERVAL) UpdateMessage();
}

void NewLoadingUI_R43::UpdateMessage()
{
    m_sinceAsked = 0;
    std::string message;
    float progress = -1;
    if (getProgressCallback) getProgressCallback(message, progress);
    if (!message.empty() && messageLabel) messageLabel->SetText(message);
    if (progressBar) progressBar->SetActive(progress > 0);
    if (progress > 0 && progressBarFill) progressBarFill->SetFillAmount(progress);
    if (percentLabel) percentLabel->SetText(progress > 0 ? Grouped(int(std::min(progress, 1.0f) * 100)) + PercentSign() : "");
}

void NewLoadingUI_R43::SetShown(bool shown)
{
    m_isShown = shown;
    if (messageLabel) messageLabel->GetObject().SetActive(shown);
    if (progressBar) progressBar->SetActive(shown);
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetComponentEnabled(shown);
}

void NewLoadingUI_R43::ShowUI()
{
    SetShown(true);
    UpdateMessage(); // what the bar showed last belongs to another download
}

void NewLoadingUI_R43::HideUI()
{
    SetShown(false);
    if (messageLabel) messageLabel->SetText("");
    getProgressCallback = nullptr;
}
