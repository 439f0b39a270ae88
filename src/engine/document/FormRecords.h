#pragma once

#include "engine/document/page/MultiList.h"
#include "engine/script/ScriptResult.h"

#include <QMap>
#include <QSet>

#include <memory>
#include <vector>

class CVarArrayX;
class DataSourceInfo;
class DocQueryMgr;
class LightDMTView;
class LocalTransaction;
class StructDataService;
class VariantX;
struct RequestInfo;

// The record that a form shows: loading, saving, automatic numbers, formulas, the form's queries and transactions.
class FormRecords
{
public:
    explicit FormRecords(VudirERer &document);

    int DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom); // see VudirERer
    void calculateAll();                                                      // every formula of the form
    void startNewRecord();    // the form has been emptied for it: finds its number, and the next save adds it
    void beginInsert();       // the next save adds the record, whatever shows
    bool findMissingNumber(); // of a new record that could not be numbered before; false: it still cannot
    void handOver(const CAtom &atom, const QString &text); // the opening form has filled it

    // Queries of the form, called by scripts
    ScriptResult raw_UserDefineSql(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_StructDataQuery(int propertyId, const CVarArrayX &args, VariantX &value);
    int executeQuery(DocQueryMgr &query, const CVarArrayX &args, VariantX &value);
    void releaseRetainedStructServices();

    // Transactions on servers that speak JSON. All writes up to a commit are saved by it, or none.
    bool onAutoTransCommit(); // false: nothing of the transaction is saved
    void onAutoTransRollback();
    bool transactionEx(); // tells the server the state of the transaction; false: it did not agree
    void closeDBCursor();

    // A script's own transaction. When it is rolled back, what the form has saved since its begin is still to be saved.
    void scriptHasBegun();
    void scriptHasRolledBack(const DataSourceInfo *server); // nullptr: the files of this device

private:
    using LoadFields = std::vector<MultiList>; // the widgets of each record
    using Sources = QList<const DataSourceInfo *>;

    struct NewCell
    {
        CAtom *list;
        int row;
        QString name, text;
    };
    struct NewValues
    {
        const CAtom *key = nullptr; // just entered; nullptr: the form does not show a new record
        QMap<int, QString> fields;  // by index
        QList<NewCell> cells;
    };

    QList<CAtom *> newFields() const;
    NewValues newValues(const CAtom *key) const;
    void keepNewValues(const NewValues &values);
    QMap<const CAtom *, QString> plainValues() const;
    void keepPlainValues(const QMap<const CAtom *, QString> &values);
    void dropNumber(const CAtom &typedKey);
    int load(int operation, CAtom *ownerAtom, const CAtom *typedKey);
    int loadFurther(const CAtom &key);
    int save(int operation, CAtom *ownerAtom);
    int savePagesOnJson(int operation, Sources &rolledBack);
    int savePagesOnXml(int operation, Sources &rolledBack);
    void forgetSave(const LocalTransaction &files, const QList<int> &modes, Sources &rolledBack);
    void tellSaveFinished(bool isSaved, const Sources &rolledBack);
    void endSave(int operation, int result, const LoadFields &loadFieldListArray);
    int startNewRecord(const LoadFields &loadFieldListArray);
    void keepOtherRecords();
    void takeHandedOver();
    bool prepareDBIOArray(bool load, CAtom *ownerAtom, const LoadFields &loadFieldListArray, int &dbioOption);
    bool prepareDBIO(const MultiList &loadFieldList, int &dbioOption);
    int beginDBIO(bool load, int operation);
    int loadPages(int operation);
    int savePages(int operation);
    void showNotFound();
    QString loadLastNumber(CAtom *atom, const QList<CAtom *> &whereAtomList);
    void calculate(CAtom &atom, QSet<const CAtom *> &done);
    void setInsertModes(int mode); // of all tables
    void setStored();
    QList<int> insertModes() const;
    void setInsertModes(const QList<int> &modes);

    void openTransXMgr();
    void QueryTransControl(const DocQueryMgr &query);
    bool isJSONServer() const;
    RequestInfo requestInfo(const QString &atomVar = "") const;

    VudirERer &m_document;
    bool m_bLacksNumber = false; // the last number of its table could not be looked up
    int m_nBegun = 0;            // how many new records
    bool m_bSavedSinceBegin = false;
    QMap<QString, QString> m_handedOver;                                        // by variable name
    QMap<QString, std::shared_ptr<StructDataService>> m_retainedStructServices; // until their reply is there
};
