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
    void handOver(const CAtom &atom, const QString &text); // the opening form has filled the widget
    void takeHandedOver(); // what the opening form has filled in, where the user cannot enter it

    // Before a load. `typedKey` has just been entered; nullptr: none. False: there is nothing to load, or the record is
    // new.
    bool prepareDBIOArray(const std::vector<MultiList> &records, const CAtom *typedKey, int &dbioOption);
    static bool hasFoundNumber(const CAtom &key); // the key still shows the number that it has found for a new record
    // Before a save: looks up a number that is still missing, or that another form has taken meanwhile on a file of
    // this device. False: the database has not answered.
    bool findNumbers();

private:
    bool prepareDBIO(const MultiList &loadFieldList, int &dbioOption);
    bool giveNumber(CAtom &key, const QList<CAtom *> &keysBefore);
    QString loadLastNumber(const CAtom &key, const QList<CAtom *> &keysBefore) const;
    void dropNumber(const CAtom &typedKey);
    void dropTakenNumbers(const MultiList &keys);

    VudirERer &m_document;
    bool m_bLacksNumber = false;         // the database has not answered what the last number is
    QMap<QString, QString> m_handedOver; // by the opening form: the values by variable name
};
