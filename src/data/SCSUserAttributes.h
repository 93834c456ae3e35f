#pragma once
#include "app/profile/SCSUserAttributes.h" // where it stands now
