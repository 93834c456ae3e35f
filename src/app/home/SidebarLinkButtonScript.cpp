#include "app/home/SidebarLinkButtonScript.h"

DESCRIBE(SidebarLinkButtonScript) { FIELDS(SidebarLinkBtn) }
