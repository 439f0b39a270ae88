#pragma once

// Makes the widgets and records of this room known to the archive.
void registerWidgetClasses();
