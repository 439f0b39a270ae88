#pragma once

// Makes all parts of the runtime known to each other: the classes that model files name, and who opens forms.
void startRuntime();
