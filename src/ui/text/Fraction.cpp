#include "ui/text/Fraction.h"

#include "core/Language.h"
#include "engine/core/Numbers.h"

std::string Fraction(float number, std::string_view pattern) { return Language::WriteNumber(NumberText(number, pattern)); }
std::string Fraction(double number, std::string_view pattern) { return Language::WriteNumber(NumberText(number, pattern)); }
