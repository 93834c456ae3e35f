#include "core/ZQXLocalizedString.h"

#include "core/ZQXLocalization.h"

const std::string& ZQXLocalizedString::localized() const
{
    if (m_localized.empty()) m_localized = ZQXLocalization::Get(m_key);
    return m_localized;
}
