#pragma once

#include <memory>
#include <vector>

class CArchiveX;

// The kinds of expression items, in the order of their numbers in files.
enum class ItemKind {
    OpItem,         // an operator
    IDItem,         // a variable, constant, function result or field
    FuncItem,       // a call of a script function
    ObjectItem,     // a property of an object
    ObjectItemEx,   // a member of an object's property
    FuncObjItem,    // a method of an object
    FuncObjItemEx,  // a member of a method's result
    TempItem,       // a property of a named widget
    TempItemEx,     // a member of a named widget's property
    FuncTempItem,   // a method of a named widget
    FuncTempItemEx, // a member of a named widget's method's result
    TempItemS,      // TempItem and the next three, for a widget whose name ends with an index
    TempItemExS,
    FuncTempItemS,
    FuncTempItemExS,
    FormatIDItem, // a text with places for values
};

// One item of a stored expression. Numbers of expressions and items belong to the surrounding block.
struct ExprItem
{
    // What the items that call something add.
    struct Call
    {
        std::vector<int> args; // expressions; of a text with places: items
        int objId = -1;        // part of the object; of a named widget: the text with its name
        int propId = -1;
        int propIdEx = -1; // member of the result
        bool hasArgsEx = false;
        std::vector<int> argsEx; // expressions for the arguments of the member propIdEx
        int atomIndex = -1;      // expression for the index behind the widget's name
    };

    ItemKind kind;
    int exeId = -1; // the statement that declares the symbol; -1: the form
    int symId = -1; // of an operator: its code
    std::unique_ptr<Call> call;

    // The kind is what the file says; null for a kind that does not exist, of which nothing is read.
    static std::unique_ptr<ExprItem> read(CArchiveX &archive, int kind);
};
