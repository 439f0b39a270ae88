#pragma once

#include <QString>

// What a stored procedure gave back in one of its parameters.
class ProcedureParamInfo
{
public:
    QString paramName;
    int dataType = 0; // as the server names it
    int dataLength = 0;
    QString value;
    int parameterType = 0; // in or out, as the server names it
};
