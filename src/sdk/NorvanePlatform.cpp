#include "sdk/NorvanePlatform.h"
#include "engine/core/NotBuilt.h"

void NorvanePlatform::EnsureInstantiated() { NOT_BUILT(); }
void NorvanePlatform::ReportException(const std::string& error) { NOT_BUILT(); }
void NorvanePlatform::SetProfileUserId(const std::string& id) { NOT_BUILT(); }
