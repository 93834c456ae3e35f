#include "engine/core/readers/Xml.h"
#include "Fuzz.h"

FUZZ { ParseXml(bytes); }
