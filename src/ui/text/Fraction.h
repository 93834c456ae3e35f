#pragma once
#include <string>
#include <string_view>

// How players read what is no whole number: 0.5 as "0.5", in German as "0,5". With a pattern as for NumberText.
std::string Fraction(float number, std::string_view pattern = {});
std::string Fraction(double number, std::string_view pattern = {});
