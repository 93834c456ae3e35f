// The same for the tests.
#include "Library.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
