#include "app/startup/LegalLinks.h"

#include "data/GameConstants.h"
#include "engine/system/Device.h"

DESCRIBE(LegalLinks)
{
    TEMPLATE("Prefabs/LegalLinks");
    BUTTONS(OnClickTerms, OnClickPrivacy)
}

void LegalLinks::OnClickTerms() { Device::OpenUrl(GameConstants::TermsOfServiceUrl()); }
void LegalLinks::OnClickPrivacy() { Device::OpenUrl(GameConstants::PrivacyUrl()); }
