#include "core/ZQXLocalizedString.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Ptr.h"

const std::string& ZQXLocalizedString::Localized() const
{
    if (m_localized.empty()) m_localized = ZQXLocalization::Get(m_key);
    return m_localized;
}
