#pragma once

// What most tests use. <QTest> alone is half of a test's time in the compiler.

#include "../src/precompiled.h"

#include <QDir>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QTcpServer>
#include <QTemporaryDir>
#include <QTest>
