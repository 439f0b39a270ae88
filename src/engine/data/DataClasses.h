#pragma once

// Makes the records of this room known to the archive.
void registerDataClasses();
