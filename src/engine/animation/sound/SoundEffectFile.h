#pragma once

#include <QByteArray>

class VudirERer;

// The sound with that number: one that the form has brought, else one of its app or book. Empty: there is none.
QByteArray readSoundEffect(const VudirERer &document, int number);
