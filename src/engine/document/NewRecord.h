#pragma once

#include <QList>
#include <QMap>
#include <QString>

#include <vector>

class CAtom;
class MultiList;
class VudirERer;

// How a new record of a form begins: with the next number of its table, and with what the opening form has filled in.
//
// A record is given here by the widgets of its key.
class NewRecord
{
public:
    explicit NewRecord(VudirERer &document) : m_document(document) {}

    int start();                                           // in the emptied form. Answers how many keys got a number.
    void handOver(const CAtom &atom, const QString &text); // the opening form has filled it
    void takeHandedOver();                                 // into fields that the user cannot enter

    // Before a load. `typedKey` has just been entered; nullptr: none. False: there is none to load, or it is a new one.
    bool prepareDBIOArray(const std::vector<MultiList> &records, const CAtom *typedKey, int &dbioOption);
    static bool hasFoundNumber(const CAtom &key); // and nobody has entered another one
    // Before a save: a number that could not be looked up before, and one that another form has taken meanwhile on a file
    // of this device. False: it cannot be looked up.
    bool findNumbers();

private:
    bool prepareDBIO(const MultiList &loadFieldList, int &dbioOption);
    bool giveNumber(CAtom &key, const QList<CAtom *> &keysBefore);
    QString loadLastNumber(const CAtom &key, const QList<CAtom *> &keysBefore) const;
    void dropNumber(const CAtom &typedKey);
    void dropTakenNumbers(const MultiList &keys);

    VudirERer &m_document;
    bool m_bLacksNumber = false;         // the last number of its table could not be looked up
    QMap<QString, QString> m_handedOver; // by variable name
};
