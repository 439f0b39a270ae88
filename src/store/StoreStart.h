#pragma once

// Gives the launcher the views and services of the store.
void startStore();
