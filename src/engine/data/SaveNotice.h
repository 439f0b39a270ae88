#pragma once

class DataSourceInfo;

// Servers and their services tell what went wrong themselves.
void tellNotSaved(const DataSourceInfo &source);
