#include "app/startup/LegalLinks.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "engine/system/Device.h"

DESCRIBE(LegalLinks)
{
    TEMPLATE("Prefabs/LegalLinks");
    BUTTONS(OnClickTerms, OnClickPrivacy)
}

void LegalLinks::OnClickTerms() { Device::OpenUrl(SpindleLoadingUtils::GetGlobalSetting("terms_url")); }
void LegalLinks::OnClickPrivacy() { Device::OpenUrl(SpindleLoadingUtils::GetGlobalSetting("privacy_url")); }
