#pragma once

#include "engine/roles/RowFiles.h"

class Touch;

// The picture or file in a widget's field. In a list each row has its own, and the widget shows one row after the other.
class FileValue
{
public:
    explicit FileValue(Touch &widget) : m_widget(widget) {}

    QByteArray bytes() const;                               // empty: there is none, or it is not loaded
    void set(const QByteArray &bytes, bool isLoad = false); // isLoad: the field has it already
    void setBesideText(const QByteArray &bytes);            // that the field's text refers to
    CellFile &state();
    const CellFile &state() const { return const_cast<FileValue *>(this)->state(); }

    bool travelsWithRecord() const; // a server that speaks JSON takes and gives it with the other fields
    bool keepsStored() const;       // a save leaves alone what the database has, or may have
    bool isToLoad() const;          // in a list: the row may have one that nobody has asked for
    bool save(int result);          // for saveEnding()

    RowFiles *rows() const; // nullptr: the widget is in no list
    int row() const;
    int column() const; // from 1

private:
    bool saveRows();

    Touch &m_widget;
    CellFile m_own; // outside lists
};
