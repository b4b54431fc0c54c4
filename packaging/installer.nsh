; The usual check for a running program needs both, and else brings them itself.
!include "getProcessInfo.nsh"
Var pid

; A running Tallyfin is asked to quit, and saves what it has. One that doesn't is ended by the usual check.
!macro customCheckAppRunning
  !insertmacro IS_POWERSHELL_AVAILABLE
  !insertmacro FIND_PROCESS "${APP_EXECUTABLE_FILENAME}" $R0
  ${if} $R0 == 0
  ${andIf} ${FileExists} "$INSTDIR\${APP_EXECUTABLE_FILENAME}"
    Exec '"$INSTDIR\${APP_EXECUTABLE_FILENAME}" --exit'
    ${for} $R1 1 10
      Sleep 500
      !insertmacro FIND_PROCESS "${APP_EXECUTABLE_FILENAME}" $R0
      ${if} $R0 != 0
        ${break}
      ${endIf}
    ${next}
  ${endIf}
  !insertmacro _CHECK_APP_RUNNING
!macroend

; What the program has written goes with it, but for the person's own data, unless a newer version takes its place.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegKey HKCU "Software\Classes\AppUserModelId\${APP_ID}"
    DeleteRegKey HKCU "Software\Classes\CLSID\{6B1F4C8E-2D57-4E0A-9C63-8A1D5E7F3B42}"
    DeleteRegKey HKCU "Software\Classes\tallyfin"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "${APP_ID}"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Explorer\StartupApproved\Run" "${APP_ID}"
    ; The installer keeps a copy of itself for the next update.
    RMDir /r "$LOCALAPPDATA\${APP_PACKAGE_NAME}-updater"
    RMDir /r "$LOCALAPPDATA\${PRODUCT_FILENAME}"
  ${endIf}
!macroend
