#pragma once

// Logs "not built yet: NAME" as an error. A function that is declared for others but not written yet
// calls this and answers its failure value.
void notBuilt(const char *name);
