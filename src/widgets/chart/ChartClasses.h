#pragma once

// The classes of this library that forms name by number.
void registerChartClasses();
