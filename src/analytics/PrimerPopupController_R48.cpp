#include "analytics/PrimerPopupController_R48.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(PrimerPopupController_R48)
{
    FIELDS(PrimerObject, PrimerPanel, LblTitle, LblContent, LblAccept, LblDecline)
    OPERATIONS(OnClickBtnAccept, OnClickBtnDecline)
}

void PrimerPopupController_R48::ShowIDFA(int variant, Callback<bool> answered)
{
    m_answered = std::move(answered);
    const std::pair<Ref<Text>, const char*> texts[] = {{LblTitle, "!!R48_PRIMER_TITLE_"}, {LblContent, "!!R48_PRIMER_CONTENT_"},
        {LblAccept, "!!R48_IDFA_ALLOW_"}, {LblDecline, "!!R48_IDFA_ASK_LATER_"}};
    for (const auto& [label, key] : texts) label->SetText(ZQXLocalization::Get(key + std::to_string(variant)));
    const bool isLong = variant == 1;
    PrimerPanel->SetAnchors({0.1f, isLong ? 0.1f : 0.2f}, {0.9f, isLong ? 0.9f : 0.8f});
    LblContent->SetAlignment(isLong ? TextAnchor::UpperLeft : TextAnchor::UpperCenter);
    PrimerObject->SetActive(true);
}

void PrimerPopupController_R48::HideIDFA() { PrimerObject->SetActive(false); }

void PrimerPopupController_R48::Answer(bool isAccepted)
{
    HideIDFA();
    std::exchange(m_answered, nullptr)(isAccepted);
}
