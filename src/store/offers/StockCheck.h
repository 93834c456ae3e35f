#pragma once
#include "engine/core/Callback.h"

#include <string>

// Money is only taken for what is still there. The player waits for the server's word; `done` hears whether it may go on. After a
// refusal he has been told why.
void CheckStock(const std::string& offerId, Callback<bool> done);
