#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Ptr.h"

// What a scaling does to one stat, as screens list it.
class BossAttributeData {
public:
    BossAttributeEnum attributeEnum = BossAttributeEnum::HP;
    GemType gemType = GemType::None;
    std::string value;
    std::string iconPath;
};
