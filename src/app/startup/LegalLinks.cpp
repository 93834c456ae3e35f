#include "app/startup/LegalLinks.h"

#include "data/GameConstants.h"
#include "ui/popups/WebPage.h"

DESCRIBE(LegalLinks)
{
    TEMPLATE("Prefabs/LegalLinks");
    BUTTONS(OnClickTerms, OnClickPrivacy)
}

void LegalLinks::OnClickTerms() { ShowWebPage(GameConstants::TermsOfServiceUrl()); }
void LegalLinks::OnClickPrivacy() { ShowWebPage(GameConstants::PrivacyUrl()); }
