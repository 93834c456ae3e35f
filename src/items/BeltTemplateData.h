#pragma once
#include "items/BeltRuneTables.h"

// A belt that the campaign gives to a foe.
class BeltTemplateData {
public:
    std::string ID;
    List<std::string> RuneTemplates; // by slot: four rune templates, then skill runes
};
