#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

// A mode of the game that pays a contest superstar's bonus.
class ICSSTour_R44 {
public:
    virtual ~ICSSTour_R44() = default;
    virtual std::string GetBadgeID() const = 0;
};

// A superstar that earns more in a contest, and where.
class CSSData_R44 {
public:
    std::string cssID;
    List<Ptr<ICSSTour_R44>> cssTours;
};
