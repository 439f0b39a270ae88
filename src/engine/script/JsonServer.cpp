/*
 * Constructs a JSON object without reading the text it gets.
 */
#include "engine/script/JsonServer.h"

#include "platform/NotBuilt.h"

JsonServer::JsonServer(const QString &) {}
