#include "data/SCSUserAttributes.h"

#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"

void SCSUserAttributes::Read(const Value& segment)
{
    NOT_BUILT();
    const std::string id = TFUtils::LoadString(segment, "BlueprintID", "");
    m_blueprintVariant = id == "Default" ? "" : id;
}
std::string SCSUserAttributes::GetBlueprintVariantId() const { return m_blueprintVariant; }
void SCSUserAttributes::UpdateOffers() { NOT_BUILT(); }
bool SCSUserAttributes::IsAdvertPlacementActive(const std::string&) const
{
    NOT_BUILT();
    return false;
}
void SCSManager::UpdateRequestTime() { NOT_BUILT(); }
void SCSManager::SetSCSAttributes(const Value& attributes) { NOT_BUILT(); }
void SCSManager::UpdateSCSData() { NOT_BUILT(); }
