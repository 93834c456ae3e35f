#pragma once
#include "app/profile/SCSManager.h" // where it stands now
