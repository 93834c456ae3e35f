#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class ICSSIdentifierData_R44;
class ICSSTour_R44;
class WrestlerData;

// A superstar that earns more in a contest, and where.
class CSSData_R44 {
public:
    bool IsCSS(const WrestlerData& superstar) const;
    bool IsCSS(std::string_view groupID) const;

    static Ptr<ICSSIdentifierData_R44> GetCSSIdentifierData(std::string_view cssID); // may be none

    std::string cssID;
    List<Ptr<ICSSTour_R44>> cssTours;
};
