; What the program itself has written goes with it, unless a newer version is about to take its place.
!macro customUnInstall
  ${ifNot} ${isUpdated}
    DeleteRegKey HKCU "Software\Classes\AppUserModelId\${APP_ID}"
    DeleteRegKey HKCU "Software\Classes\CLSID\{6B1F4C8E-2D57-4E0A-9C63-8A1D5E7F3B42}"
    DeleteRegKey HKCU "Software\Classes\tallyfin"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Run" "${APP_ID}"
    DeleteRegValue HKCU "Software\Microsoft\Windows\CurrentVersion\Explorer\StartupApproved\Run" "${APP_ID}"
  ${endIf}
!macroend
